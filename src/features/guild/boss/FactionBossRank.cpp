/*
 * Shows the guild boss damage ranking from GuildBoss::ranking(), one row for each entry and the
 * player's own line in a separate panel. AfterCreate only builds the blank list and subscribes;
 * rows come when rankingChanged makes CreateListView redraw everything from the model. The page
 * closes once the guild data is cleared.
 */
#include "features/guild/boss/FactionBossRank.h"

#include "config/names/Vocabulary.h"
#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "model/guild/GuildBoss.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

constexpr int kHelpText = 29;

RankLine lineOf(const GuildBoss::Damage& row, int place) {
    return {place, {row.name, Func::getJobName(row.job, row.jobForm), row.level, row.dealt}};
}

// Runs after the common drawing of a row. The index starts at 0 and medals go by place, so index 2
// gets iconRank3.png while index 3 has its image hidden.
void drawRibbon(Button& row, int index) {
    row.find("imgRank2")->setVisible(hasMedal(index + 1));
    if (hasMedal(index + 1)) SetImg(&row, "imgRank2", valueToString("newui/faction/iconRank", index + 1, ".png"));
}

}  // namespace

FactionBossRank::FactionBossRank() : Page("FactionBossRank") {
    button("btnHelp", [] { showHelpText(kHelpText); });
}

void FactionBossRank::showSample() {
    Show();
    Value rows = Value::list();
    for (int i = 0; i < 12; ++i) {
        rows.append(Value::table(
            {{"1", i + 1}, {"2", GuildSamples::nameAt(i)}, {"3", 1 + i % 7}, {"4", 80 - i}, {"5", 9870000 / (i + 1)}}));
    }
    GuildBoss::setRanking(rows);
}

void FactionBossRank::AfterCreate() {
    list_.build(get("PanelList"),
                {"txtRank", "imgRank", {"txtFac", "txtJOB", "txtLevel", "txtHurt"}, "newui/faction/no"},
                {.empty = "PanelNoData"}, drawRibbon);
    get("PanelMe").setVisible(false);
    watch(GuildBoss::events().rankingChanged, [this] { CreateListView(); });
    watch(Guild::events().cleared, [this] { Close(); });
}

void FactionBossRank::CreateListView() {
    const GuildBoss::Ranking& ranking = GuildBoss::ranking();
    std::vector<RankLine> lines;
    // Places are counted from the order of the data, so that order is the ranking.
    for (int place = 0; const GuildBoss::Damage& row : ranking.data) lines.push_back(lineOf(row, ++place));
    list_.show(std::move(lines));
    get("PanelMe").setVisible(ranking.selfData.has_value());
    if (!ranking.selfData) return;
    // The own place comes from myIndex, not from a position in the list; 0 reads as not ranked.
    drawRankLine(get("PanelMe"), {"txtMyRank", "", {"txtMyFac", "txtMyJOB", "txtMyLevel", "txtMyHurt"}},
                 lineOf(*ranking.selfData, ranking.myIndex));
}

}  // namespace vuro
