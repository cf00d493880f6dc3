/*
 * Fills two tabs of the league's window with guild tables, one of the current ranking and one of a
 * month's. Both follow the same path: fill builds the list, hides the player's own line, watches
 * the model's events and then sends a request. The answer reaches the page as an event, upon which
 * showGuilds redraws from the model. The monthly page takes one more step, since the rows of the
 * picked month may have to be asked for.
 */
#include "features/guild/war/LeagueRankings.h"

#include "base/Clock.h"
#include "network/NetSend.h"

namespace vuro {

using namespace GuildLeague;

namespace {

constexpr int kMonths = 12;

// The values stand in the order of the column names given in fill and in rankingChanged's handler;
// all three must change together.
std::vector<Value> rankingTexts(const FactionFightGuildRow& row) {
    return {row.name, row.level, row.points, GetNameByTeam(row.tier)};
}

std::vector<Value> historyTexts(const FactionFightGuildRow& row) {
    return {row.name, row.level, row.points, row.played, row.won, row.winRate()};
}

// tm_mon counts from 0, so in March it is 2, which is already the number of February. In January
// it is 0, and the answer is 12.
int lastMonth() {
    const int sinceJanuary = Clock::localTime(Clock::wall()).tm_mon;
    return sinceJanuary == 0 ? kMonths : sinceJanuary;
}

}  // namespace

void FactionFightRank::showSample() {
    const Value rows = sampleGuilds();
    // Show runs fill, whose watch must be in place before the rows are set.
    Show();
    setRanking(rows);
}

void FactionFightRank::fill() {
    list_.build(get("PanelList"), {"txtRank", "", {"txtFacName", "txtLevel", "txtJF", "txtTeam"}},
                {.empty = "PanelNoData"});
    get("PanelMe").setVisible(false);
    // Watched before the request goes out, so the answer finds a listener.
    watch(events().rankingChanged, [this] {
        showGuilds(list_, ranking(), rankingTexts,
                   {"txtMyRank", "", {"txtMyFac", "txtMyLevel", "txtMyJF", "txtMyTeam"}});
    });
    NetSendScript("CFM_C2S_M_rank");
}

FactionFightRecord::FactionFightRecord() : LeaguePage("FactionFightRecord", kHistory) {
    button("btnXL", [this] { get("Panel_sel").setVisible(!get("Panel_sel").isVisible()); });
    for (int month = 1; month <= kMonths; ++month) {
        button(valueToString("btnMonth", month), [this, month] {
            setMonth(month);
            list_.jumpToTop();
            loadMonth();
        });
    }
}

void FactionFightRecord::showSample() {
    const Value rows = sampleGuilds();
    if (!Show()) return;
    // The key holds the month that fill has just chosen: "0_2" when shown in March.
    setMonths(Value::table({{valueToString("0_", month_), rows}}));
}

void FactionFightRecord::fill() {
    list_.build(get("PanelList"),
                {"txtRank", "", {"txtFac", "txtLevel", "txtJF", "txtAcpCnt", "txtWinCnt", "txtWinRate"}},
                {.empty = "PanelNoData"});
    get("PanelMe").setVisible(false);
    // Sets month_ before the events below can use it to load or draw.
    setMonth(lastMonth());
    watch(events().monthsListed, [this] { loadMonth(); });
    watch(events().monthChanged, [this] { drawMonth(); });
    NetSendScript("CFM_C2S_H_Rank");
}

// Changes the choice, its caption and the drop-down, but loads nothing; the month buttons call
// loadMonth afterwards.
void FactionFightRecord::setMonth(int month) {
    month_ = month;
    setText("txtMonth", valueToString(month, "月"));
    get("Panel_sel").setVisible(false);
}

// When askForMonth answers false the page draws at once from what the model has. Otherwise the
// drawing is left to monthChanged.
void FactionFightRecord::loadMonth() {
    if (!askForMonth(month_)) drawMonth();
}

void FactionFightRecord::drawMonth() {
    showGuilds(list_, rowsOfMonth(month_), historyTexts,
               {"txtMyRank", "", {"txtMyFac", "txtMyLevel", "txtMyJF", "txtMyAcpCnt", "txtMyWinCnt", "txtMyWinRate"}});
}

}  // namespace vuro
