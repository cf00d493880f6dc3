/*
 * Shows the guild boss of the day with its life, rewards and skills, and sends the requests to
 * fight, reset or rank. Opening forgets the old state, starts watching and asks for fresh data;
 * each change of state then redraws the window. Values may still be unknown, so the drawing skips
 * those that haven't arrived. While a fight isn't possible, the window keeps asking for the boss's
 * life.
 */
#include "features/guild/boss/FactionBoss.h"

#include "engine/layout/Layout.h"
#include "engine/widget/ProgressBar.h"
#include "features/guild/boss/BossLooks.h"
#include "features/guild/boss/FactionBossRank.h"
#include "features/guild/frame/SkillTip.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildBoss.h"
#include "network/NetSend.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr int kHelpText = 3, kBossesADay = 2;
constexpr double kPollSeconds = 10;

void fight() {
    // Only a known 0 stops the request; an unknown count lets it through.
    if (GuildBoss::state().fightsLeft() == 0) return tell("今天的次数已经用完！");
    NetSendScript("c2s_fb_fight");
}

void reset() {
    const auto send = [] { NetSendScript("c2s_fb_reset"); };
    // The confirmation appears only for boss 0. Any other value, or an unknown one, sends the
    // request without asking.
    if (GuildBoss::state().boss != 0) return send();  // which is refused
    TipsLayer::Instance().showWarning(
        valueToString("重置BOSS需要消耗", FactionBossConf::kResetLiveness, "帮派活跃，是否继续？"), send);
}

void showRanking() {
    NetSendScript("c2s_fb_ranking");
    FactionBossRank::getInstance().Show();
}

}  // namespace

FactionBoss::FactionBoss() : GuildPage("FactionBoss", "帮派BOSS") {
    setReopenedAfterFight();
    button("btnFight", fight);
    button("btnRank", showRanking);
    button("btnReset", reset);
    button("btnHelp", [] { showHelpText(kHelpText); });
}

void FactionBoss::showSample() {
    GuildPage::showSample();
    GuildBoss::SetData(
        Value::table({{"1", 6}, {"2", 70}, {"3", 0}, {"4", 612000}, {"5", 900000}, {"10", 1}, {"11", 1}, {"12", 2}}));
}

void FactionBoss::fill() {
    leadBackTo("FactionFunction");
    closeOnLeaving();
    // Makes the next state draw the boss anew, even if its id is the same as before.
    shownId_ = 0;
    GuildBoss::forgetState();
    watch(GuildBoss::events().stateChanged, [this] { redraw(); });
    watch(Guild::events().membersChanged, [this] { drawButtons(); });
    NetSendScript("c2s_fb_info");
}

void FactionBoss::redraw() {
    const GuildBoss::State& data = GuildBoss::state();
    if (data.id) InitConfData(*data.id);
    if (data.level) setText("txtLevel", valueToString("Lv.", *data.level));
    if (data.hp && data.maxhp) {
        setText("txtHP", fraction(*data.hp, *data.maxhp));
        get<ProgressBar>("barHp").setPercent(BossLooks::lifePercent(*data.hp, *data.maxhp));
        get("barHp").setVisible(*data.hp != 0);
    }
    // The count starts at 0, so the first boss reads 1 of 2.
    if (data.boss) setText("txtTime", fraction(int64_t{*data.boss} + 1, kBossesADay));
    // An unknown life fails the comparison with 0, so polling waits for the first value. The
    // running timer is stopped before a new one starts, which keeps a single request pending
    // however often the window redraws.
    if (data.canfight == 0 && data.hp >= 0) {
        get("btnFight").stopAllActions();
        get("btnFight").after(kPollSeconds, [] { NetSendScript("c2s_fb_hp"); });
    }
    drawButtons();
}

// Also runs when the guild's members change, as the reset button depends on CheckNotceCondition as
// well as on the boss.
void FactionBoss::drawButtons() const {
    const GuildBoss::State& data = GuildBoss::state();
    if (const auto left = data.fightsLeft())
        setText("txtFight", valueToString(data.isDead() ? "追击(" : "挑战(", fraction(*left, *data.fightmaxcnt), ")"));
    get("btnFight").setBright(data.fightsLeft() != 0);
    get("btnReset").setVisible(Guild::CheckNotceCondition() && data.isDead());
    setText("txtReset", data.boss == 0 ? "重置(1/1)" : "重置(0/1)");
}

void FactionBoss::InitConfData(int id) {
    const FactionBossConf::Row* boss = FactionBossConf::getData(id);
    // The exchange stores the new id and compares the old one, so repeated redraws don't rebuild
    // the figure, rewards and skills.
    if (!boss || std::exchange(shownId_, id) == id) return;
    setText("txtName", boss->name);
    BossLooks::showFigure(get("PanelAvatar"), *boss);
    BossLooks::UpdateReward(get("PanelRewards"), *boss, 80, 5);
    InitSkill(*boss);
}

void FactionBoss::InitSkill(const FactionBossConf::Row& boss) const {
    Node& panel = get("PanelSkill");
    panel.removeChildren();
    InitGrid(
        panel, boss.skill.size(), {90, 90}, [] { return loadLayout("guild/BossSkill"); },
        [&boss](Widget& cell, int index) {
            cell.setTag(boss.skill[index]);
            showSkillWithTip(cell, boss.skill[index], {.pressedScale = 0.9f});
        });
}

}  // namespace vuro
