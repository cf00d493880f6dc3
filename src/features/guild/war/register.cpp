/*
 * Connects the guild war to the rest of the client: its windows by name, the server's messages by
 * handler, and the model's events to what depends on them. Most messages go straight into GuildWar
 * or GuildLeague. Some open a window instead, and a few are adapted here first because their
 * handler needs a check or ignores the data. The connections made at the end belong to no window,
 * so they work whether or not one is open.
 */
#include "core/Features.h"
#include "features/guild/war/FactionFightDZ.h"
#include "features/guild/war/FactionFightDead.h"
#include "features/guild/war/FactionFightGuide.h"
#include "features/guild/war/FactionFightTeam.h"
#include "features/guild/war/FactionFightUI.h"
#include "features/guild/war/LeagueRankings.h"
#include "features/home/Home.h"
#include "model/guild/Guild.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr int kAboutText = 28;

// An answer that is not a table never reaches the model; the player gets a notice instead.
void CFM_S2C_Fight(const Value& situation) {
    situation.isTable() ? GuildWar::SetFightData(situation) : tell("数据错误");
}

// For messages that open their own window. The data is set after Show and only if it succeeds, so
// a window that could not open is given nothing.
template <class Window>
void showWith(const Value& data) {
    if (Window::getInstance().Show()) Window::getInstance().SetData(data);
}

}  // namespace

void registerGuildWar(Features& features) {
    features.window<FactionFightUI>("FactionFightUI").opener("ShowByFight", &FactionFightUI::ShowByFight);
    features.window<FactionFightDZ>("FactionFightDZ");
    features.window<FactionFightRank>("FactionFightRank");
    features.window<FactionFightRecord>("FactionFightRecord");
    features.window<FactionFightTeam>("FactionFightTeam");
    features.window<FactionFightTeamTips>("FactionFightTeamTips");
    features.window<FactionFightDead>("FactionFightDead");
    features.window<FactionFightGuide>("FactionFightGuide");
    features.window<FactionFightWarm>("FactionFightWarm");

    features.script("CFM_S2C_Main", GuildWar::SetMainData);
    features.script("CFM_S2C_Fight", CFM_S2C_Fight);
    features.script("CFM_S2C_Buff", GuildWar::SetBuffData);
    features.script("CFM_S2C_Task", GuildWar::SetTaskData);
    // Named by window and method as text, unlike the others, so the map's header is not needed
    // here.
    features.script("CFM_S2C_pos", "MapMiniUI", "setPlayerPos");
    features.script("CFM_S2C_ReviveCd", showWith<FactionFightDead>);
    features.script("CFM_S2C_Team", showWith<FactionFightTeam>);
    features.script("CFM_S2C_Schedule", GuildLeague::SetData);
    features.script("CFM_S2C_Date_S", GuildLeague::SetDateData);
    features.script("CFM_S2C_M_rank", GuildLeague::setRanking);
    features.script("CFM_S2C_H_Rank", GuildLeague::setMonths);
    features.script("CFM_S2C_H_M_Rank", GuildLeague::SetMonthData);
    // The message is a bare signal: its data is ignored.
    features.script("CFM_S2C_Show", [](const Value&) { FactionFightWarm::getInstance().Show(); });
    features.script("CFM_About", [](const Value&) { showHelpText(kAboutText); });

    GuildWar::events().goalsChanged.connect([] { Home::setTaskInfo(); });
    // Both models are emptied when the guild's data is cleared, so that nothing of the former
    // guild is left for the next one.
    Guild::events().cleared.connect(GuildWar::Reset);
    Guild::events().cleared.connect(GuildLeague::Reset);
}

}  // namespace vuro
