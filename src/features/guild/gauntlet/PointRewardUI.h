/*
 * Shows one stage result: setData() stores the record and AfterCreate() writes it into the labels
 * and sets the buttons. The labels are filled only there, so setData() has to come before Show().
 * The buttons send their requests without changing the record.
 */
#pragma once

#include "features/guild/frame/Rows.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The result of a stage of the guild gauntlet.
class PointRewardUI final : public Page<PointRewardUI> {
public:
    PointRewardUI() : Page("PointRewardUI") {
        button("closeBtn", [this] { Close(); });
        button("helpBtn", [] { Func::showHelpDescByKey("FactionDesc"); });
        button("rewardBtn", [] { NetSendScript("c2s_faction_cg_rwd"); });
        button("fightBtn", [this] {
            NetSendScript("c2s_faction_cg_next");
            Close();
        });
    }

    void setData(const Value& result) { rewardData = result; }

    void showSample() override {
        setData(Value::table(
            {{"lr", 2}, {"ml", 3}, {"sc", 810}, {"rk", 2}, {"contri", 120}, {"item", "帮派物资×4、银两×100000"}}));
        Show();
    }

private:
    // fightBtn is enabled while lr is below ml: 2 of 3 leaves it on, 3 of 3 turns it off.
    // rewardBtn is off only when claimed is 1.
    void AfterCreate() override {
        // Without a guild the result has no meaning, so the page goes with it.
        watch(Guild::events().cleared, [this] { Close(); });
        setText("levelTxt", valueToString(rewardData["lr"], "/", rewardData["ml"]));
        setText("pointTxt", valueToString("积分:", rewardData["sc"]));
        setText("pointTxt_0", valueToString("排名:", rewardData["rk"]));
        setFitted(*bg(), "gongTxt", rewardData["contri"]);
        setFitted(*bg(), "giftTxt", rewardData["item"]);
        get("fightBtn").setEnabled(rewardData["lr"].toInt() < rewardData["ml"].toInt());
        get("rewardBtn").setEnabled(rewardData["claimed"].toInt() != 1);
    }

    Value rewardData;
};

}  // namespace vuro
