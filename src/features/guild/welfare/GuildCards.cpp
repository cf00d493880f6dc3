/*
 * Draws the guild's activities and rewards as cards and opens what the tapped one stands for.
 * GuildCards builds the list from the config rows of its type and passes the id of a tapped card
 * to the virtual open, which FactionFunction and FactionReward answer each in their own way. Some
 * ids switch to another page. Others lead to a place on the map, after checks on fighting, level,
 * running time and following a leader; a check that fails mostly leaves the page open with a
 * notice.
 */
#include "features/guild/welfare/GuildCards.h"

#include "base/Clock.h"
#include "config/activities/ActivityConf.h"
#include "config/rewards/OtherKindsConf.h"
#include "core/func/Times.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/war/LeaguePage.h"
#include "features/guild/welfare/FactionSanders.h"
#include "model/activities/Activities.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"
#include "ui/page/WidgetHelpers.h"
#include "world/map/MapClass.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

int ownLevel() { return OwnPlayer::getInstance().getSelfLevel(); }

// Null, with a notice, in a battle and below the activity's level.
const ActivityRow* activityInReach(int id) {
    const ActivityRow* row = ActivityConf::getDataById(id);
    // Comes before the level, so in a fight the player is not told about levels.
    if (!needsNoFight()) return nullptr;
    if (row && row->level <= ownLevel()) return row;
    tell(row ? valueToString("等级不足，", row->level, "级再来吧！") : "等级不足");
    return nullptr;
}

bool isRunning(int activityId) { return Activities::getActivityLeftTimeById(activityId) > 0; }

}  // namespace

GuildCards::GuildCards(std::string className, std::string title, std::string tabButton, int type)
    : GuildTab(std::move(className), std::move(title), std::move(tabButton)),
      data(FactionFunctionConf::getListDataByType(type)) {}

void GuildCards::fill() {
    rows_.build(get("PanelList"), &data, [this](Button& card, int index) { drawCard(card, *data[index]); });
    // The red dots are set in drawCard, so a change of badges redraws the cards.
    watch(GuildBadges::changed, [this] { rows_.update(); });
}

void GuildCards::drawCard(Button& card, const FactionFunctionConf::Row& row) {
    card.setTag(row.id);
    SetImg(&card, "iconImg", valueToString("godui/faction/", row.iconImg, ".png"));
    SetImg(&card, "nameImg", valueToString("godui/faction/", row.nameImg, ".png"));
    SetWidgetText(&card, "levelTxt", valueToString(row.level, "级以上"));
    SetWidgetText(&card, "timeTxt", row.timeTxt);
    SetWidgetText(&card, "descTxt", row.descTxt);
    Widget& action = *card.find<Widget>("opBtn");
    action.setText(row.opBtnTxt);
    // Keeps the id alone; the cards are redrawn and need not hold on to the row.
    onTap(action, [this, id = row.id] { open(id); });
    Func::SetRedCircle(&action, row.id == g_Faction_Challenge && GuildBadges::hasChallengePrize());
}

void FactionFunction::open(int id) {
    // Handled before the map is checked, so the league can be opened from any map. SelTab closes
    // this page.
    if (id == g_Faction_LianSai) return LeaguePage::SelTab(LeaguePage::kSchedule, this);
    // Worship and donation are likewise exempt, as they need no walking; the remaining ids require
    // an ordinary map.
    if (id != g_Faction_JiTian && id != g_Faction_JuanXian && !needsOrdinaryMap()) return;
    switch (id) {
        // This page stays until the answer comes; the worship page then closes it.
        case g_Faction_JiTian: return FactionSanders::getInstance().requestShow();
        case g_Faction_JuanXian: return switchTo("FactionContribute");
        case g_Faction_Boss: return switchTo("FactionBoss");
        case g_Faction_ShangDian: return switchTo("FactionShop");
        case g_Faction_RenWu: return goToSteward();
        case g_Faction_ChuangGuan: return joinTimed(Activities::kGuildGauntlet, "闯关活动:");
        case g_Faction_QiangDao: return joinTimed(Activities::kGuildBandits, "强盗活动:");
        case g_Faction_QiXinXieLi: return joinCoop();
        case g_Faction_Challenge: UIManager::showUI("FactionChallengeUI");
    }
}

void FactionFunction::goToSteward() {
    if (!needsNoFight()) return;
    // Closes the page in both cases, but the walk starts only if needsNoLeader agrees.
    if (ObjectMng::needsNoLeader()) return follow("npc_200117");
    Close();
}

void FactionFunction::joinTimed(int activityId, std::string_view label) {
    const ActivityRow* activity = activityInReach(activityId);
    if (!activity) return;
    // Outside its hours the activity's times are told after the label, and the page stays open.
    if (!isRunning(activityId)) return tell(valueToString(label, activity->hdsjTxt));
    if (ObjectMng::needsNoLeader()) follow(activity->dumpUrl);
}

void FactionFunction::joinCoop() {
    using namespace OtherKindsConf;
    const ActivityRow* activity = activityInReach(Activities::qiXinXieLiId);
    if (!activity) return;
    // A running activity is joined whatever the day: the server keeps the calendar.
    if (isRunning(Activities::qiXinXieLiId)) return follow(activity->dumpUrl);
    // tm_wday counts from 0 for Sunday, while the config is compared from 1: a Wednesday is 3 and
    // becomes 4.
    const int weekday = Clock::localTime(static_cast<double>(Func::getCurServerTime())).tm_wday + 1;
    // On the right weekday the player has missed the hours and is told those; on another day the
    // weekday is told.
    tell(getDataByIndex(weekday == getDataByIndex(kCoopWeekday)->p2Number() ? kCoopHours : kCoopWeekday)->p1);
}

void FactionFunction::follow(std::string_view link) {
    // The page closes even when there is no link to follow.
    Close();
    if (!link.empty()) FuncKey::goTo(link);
}

void FactionReward::open(int id) {
    // The id must have a config row, as the result is used without a check; those of the cards
    // come from such rows.
    const bool reached = ownLevel() >= FactionFunctionConf::getDataById(id)->level;
    switch (id) {
        case g_Faction_ShangDian: return switchTo("FactionShop");
        // The level that decides comes from the config, but the notices here and below have theirs
        // written out, so a change of one must be made in the other.
        case g_Faction_XiuLian: return reached ? switchTo("FactionDiscipline") : tell("主角45级开放该功能");
        case g_Faction_JiNeng: return reached ? switchTo("FactionLifeSkill") : tell("40级开放帮派生活技能");
        case g_Faction_HongBao: UIManager::showUI("HongBaoQHB");
    }
}

}  // namespace vuro
