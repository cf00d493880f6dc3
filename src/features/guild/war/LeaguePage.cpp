/*
 * Gives the league's windows their shared frame: the row of tabs, the way back and the table of
 * guilds. The constructor ties the tab buttons to SelTab, which opens the window of the chosen tab
 * and closes the one it was called from. AfterCreate marks the window's own tab and then calls
 * fill, where a subclass builds its lists and asks for data. When rows are there, the subclass
 * hands them to showGuilds.
 */
#include "features/guild/war/LeaguePage.h"

#include <algorithm>

#include "features/guild/frame/Samples.h"
#include "model/guild/Guild.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr int kHelpText = 27;
// In the order of the tab numbers, since SelTab reads entry tab - 1.
constexpr const char* kWindows[] = {"FactionFightDZ", "FactionFightRank", "FactionFightRecord"};

void ShowDesc() { showHelpText(kHelpText); }

}  // namespace

LeaguePage::LeaguePage(std::string className, int tab) : GuildWindow(className), tab_(tab) {
    setLayout("FactionFightBase");
    addLayoutPart({.jsn = std::move(className)});
    for (int other = kSchedule; other <= kHistory; ++other)
        button(valueToString("btnTab", other), [this, other] { SelTab(other, this); });
    button("btnHelp", ShowDesc);
}

void LeaguePage::SelTab(int tab, BasePage* caller) {
    // Keeps the array index within 0 to 2; another number is ignored.
    if (tab < kSchedule || tab > kHistory) return;
    UIManager::showUI(kWindows[tab - 1]);
    // The caller closes last, so that AfterCreate of the new window can still find it among the
    // open pages and take over its way back.
    if (caller) caller->Close();
}

void LeaguePage::leave() {
    Close();
    GuildLeague::ClearData();
}

void LeaguePage::AfterCreate() {
    leadBackTo("FactionFunction", std::ranges::any_of(openPages(), [this](const BasePage* page) {
                   const auto* turned = page == this ? nullptr : dynamic_cast<const LeaguePage*>(page);
                   return turned && turned->leadsBack();
               }));
    Button& own = get<Button>(valueToString("btnTab", tab_));
    own.setSelected(true);
    // The constructor gave this tab's button a handler too; without touch it can't open the window
    // it belongs to.
    own.setTouchEnabled(false);
    watch(Guild::events().cleared, [this] { Close(); });
    fill();
}

// Places are counted from 1 in the order of the rows, so they must come in ranked. A guild id of 0
// is never marked, or a player whose id is 0 would match such a row.
void LeaguePage::showGuilds(RankList& list, const GuildLeague::GuildRows& rows, Texts textsOf,
                            const RankColumns& own) const {
    std::vector<RankLine> lines;
    for (int place = 0; const auto& row : rows)
        lines.push_back({++place, textsOf(row), row.guildId != 0 && row.guildId == Guild::GetFactionId()});
    const auto mine = std::ranges::find(lines, true, &RankLine::marked);
    get("PanelMe").setVisible(mine != lines.end());
    // Must come before the lines are moved into the list, as `mine` points into them.
    if (mine != lines.end()) drawRankLine(get("PanelMe"), own, *mine);
    list.show(std::move(lines));
}

Value LeaguePage::sampleGuilds() {
    GuildSamples::join();
    Value rows = Value::list();
    // The player's own guild falls on i = 3, so the sample marks fourth place.
    for (int i = 0; i < 12; ++i) {
        rows.append(Value::table({{"11", Guild::GetFactionId() + i - 3},
                                  {"12", GuildSamples::nameAt(i)},
                                  {"13", 5 - i / 3},
                                  {"14", 36 - 3 * i},
                                  {"16", 4 - i / 3},
                                  {"23", 12},
                                  {"24", 12 - i}}));
    }
    return rows;
}

}  // namespace vuro
