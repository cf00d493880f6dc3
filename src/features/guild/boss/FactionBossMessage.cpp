/*
 * Shows one guild boss, chosen by id, and lets the player fight it, ask for its ranking or go back
 * to the FactionBoss window. The id and data must be set before BackShow, which draws both.
 * Closing by the button also sends the lock request before it switches windows.
 */
#include "features/guild/boss/FactionBossMessage.h"

#include <cmath>

#include "engine/widget/ProgressBar.h"
#include "features/guild/boss/BossLooks.h"
#include "features/guild/frame/Rows.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

FactionBossMessage::FactionBossMessage() : GuildPage("FactionBossMessage", "帮派BOSS") {
    button("btnFight", [this] { fight(); });
    button("btnRank", [this] { NetSendScript("c2s_faction_boss_rank", Value::table({{"index", id}})); });
    button("btnClose", [this] {
        NetSendScript("c2s_faction_boss_lock");
        switchTo("FactionBoss");
    });
}

void FactionBossMessage::showSample() {
    GuildPage::showSample();
    id = 7;
    data = {450000, 900000, 3, 2, "wait"};
    BackShow();
}

void FactionBossMessage::fill() {
    showBackArrow(*bg());
    closeOnLeaving();
}

void FactionBossMessage::BackShow() {
    if (id <= 0 || !IsShow()) return;
    InitConfData(id);
    InitData();
}

void FactionBossMessage::InitConfData(int bossId) {
    const FactionBossConf::Row* boss = FactionBossConf::getData(bossId);
    // An unknown boss clears the id, so a later BackShow draws nothing and fight() refuses.
    id = boss ? bossId : 0;
    if (!boss) return tell("该BOSS配置错误");
    setText("txtName", boss->name);
    BossLooks::showFigure(get("Panel_avatar"), *boss);
    BossLooks::UpdateReward(get("PanelRewards"), *boss, 78, 10);
}

void FactionBossMessage::InitData() const {
    if (data.hp && data.max_hp) {
        setText("txtHp", fraction(*data.hp, *data.max_hp));
        // Rounded down, so a boss with 99.9 percent left shows 99 and the bar is full only at full
        // life.
        get<ProgressBar>("barHP").setPercent(std::floor(BossLooks::lifePercent(*data.hp, *data.max_hp)));
    }
    if (data.rank) setText("txtMyRank", *data.rank);
    if (data.times) setText("txtCount", *data.times);
    // Any state other than "wait" is shown as fighting.
    if (data.state) setText("txtStatus", valueToString("状态：", data.state == "wait" ? "空闲中" : "战斗中"));
}

void FactionBossMessage::fight() const {
    if (!needsNoFight()) return;
    if (id <= 0) return tell("挑战BOSS错误，id小于0");
    // An unknown count doesn't hold the request back.
    if (data.times && *data.times <= 0) return tell("今天次数已用完");
    if (!ObjectMng::needsNoLeader()) return;
    NetSendScript("c2s_faction_boss_fight", Value::table({{"index", id}}));
}

}  // namespace vuro
