/*
 * Lists the prizes for one level of the guild challenge with their progress and a claim button.
 * Whoever opens the page sets mRankLevelId first, as AfterCreate reads it for its request. The
 * rows are bound to GuildChallenge::prizes() itself, so each prizesChanged redraws them from the
 * model.
 */
#include "features/guild/challenge/FactionChallengePrise.h"

#include "config/guild/FactionChallengePriseConf.h"
#include "features/rewards/parts/RewardCells.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildChallenge.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/OnTap.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

using GuildChallenge::Prize;

void setListItem(Button& item, int index) {
    const Prize& prize = GuildChallenge::prizes()[index];
    // A prize whose level and task have no config row leaves its list row hidden.
    const auto* row = FactionChallengePriseConf::getDataByKey(prize.levelId, prize.taskId);
    item.setVisible(row != nullptr);
    if (!row) return;
    SetImg(&item, "ImageIcon", valueToString("res/godui/faction/", row->iconId, ".png"));
    SetWidgetText(&item, "priseName", row->name);
    SetWidgetText(
        &item, "priseDesc",
        valueToString(std::string_view(row->desc), "(<color=0xee00ff>", prize.neednum, "</color>/", prize.maxnum, ")"));
    showRewardStrip(*item.find("priseItems"), prize.itemList);

    // Whatever is neither claimable nor waiting counts as already received.
    const bool claimable = prize.status == Prize::kClaimable, waiting = prize.status == Prize::kWaiting;
    item.find("ImageWaiting")->setVisible(waiting);
    item.find("ImageAlreadyGet")->setVisible(!claimable && !waiting);
    Widget& claim = *item.find<Widget>("btnGetPrise");
    claim.setVisible(claimable);
    Func::SetRedCircle(&claim, claimable);
    // The prize is captured by copy, since the list behind the reference may be replaced before
    // the tap.
    onTap(claim, [prize] { GuildChallenge::claim(prize); });
}

}  // namespace

void FactionChallengePrise::showSample() {
    Show();
    const Value items = Value::list({Value::list({10005, 0, 30}), Value::list({10000, 0, 20000})});
    Value tasks = Value::table();
    // Field "1" comes out as 2, 1, 0, 0 for the four tasks, so the sample shows rows in different
    // states.
    for (int task = 1; task <= 4; ++task)
        tasks.set(task, Value::table({{"1", std::max(3 - task, 0)}, {"3", 25}, {"4", 10 * task}, {"5", items}}));
    GuildChallenge::setPrizes(Value::table({{"15", tasks}}));
}

void FactionChallengePrise::AfterCreate() {
    rows_.build(get("PanelList"), &GuildChallenge::prizes(), setListItem, {.unit = "PanelListItem"});
    rows_.setVisible(false);  // until its own level's come: those that are held may be another's
    watch(GuildChallenge::events().prizesChanged, [this] {
        rows_.update();
        rows_.setVisible(true);
    });
    watch(Guild::events().cleared, [this] { Close(); });
    // Falls back to 1 if no level was set.
    GuildChallenge::requestPrizes(mRankLevelId ? Value(valueToString(*mRankLevelId)) : Value(1));
}

}  // namespace vuro
