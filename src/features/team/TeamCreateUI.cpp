#include "features/team/TeamCreateUI.h"

#include "engine/widget/ListView.h"
#include "features/activities/Joining.h"
#include "features/team/TargetList.h"

namespace vuro {

namespace {

TeamBoard& board() { return TeamBoard::getInstance(); }

ListEntry entryOf(const ListedTeam& team) {
    ListEntry::Action apply{"btnApply", team.apply ? "已申请" : "申请"};
    if (!team.apply) apply.run = std::bind_front(TeamRequests::apply, team.id);
    return {.job = team.job,
            .title = team.name,
            .detail = valueToString(levelAndJob(team.level, team.job), "  目标：", team.target.name(), "  ", team.msg),
            .note = valueToString(team.cnt, "/", TeamBoard::kSeats, "人"),
            .actions = {apply}};
}

}  // namespace

TeamCreateUI::TeamCreateUI() : Page("TeamCreateUI") {
    button("btnRefresh", [this] { TeamRequests::list(target_); });
    button("btnMatch", [this] { TeamRequests::match(!board().autoMatch, target_); });
    button("btnCreate", [this] { TeamRequests::create(target_); });
}

void TeamCreateUI::setTypeData(int type, int subType) {
    target_ = TeamConf::getTeamInfo(type, subType) ? TeamTarget{type, subType} : TeamTarget();
    Show();
    forStarFiends_ = type == kStarFiendTeamType;
}

void TeamCreateUI::showSample() {
    board().teams = {
        {1, {2, 1}, 3, "叶小满", 8, 42}, {2, {8, 1}, 1, "醉山翁", 11, 57, true}, {3, {}, 4, "方采薇", 2, 35}};
    Show();
}

void TeamCreateUI::AfterCreate() {
    list_ = EntryList::fill(get("teams"), "暂时没有队伍，不如自己创建一支");
    fillTargetList(get<ListView>("targets"), target_, "全部队伍", [this](TeamTarget target) {
        target_ = target;
        TeamRequests::list(target);
        if (board().autoMatch) TeamRequests::match(true, target);
    });
    board().teamsAreKnown = false;  // there may be others by now
    watch(board().changed, [this] { redraw(); });
    redraw();
    TeamRequests::list(target_);
}

void TeamCreateUI::Reset() {
    Close();
    target_ = {};
}

void TeamCreateUI::redraw() {
    std::vector<ListEntry> entries;
    for (const ListedTeam& team : board().teams) entries.push_back(entryOf(team));
    if (board().teamsAreKnown || !entries.empty()) list_->show(std::move(entries));
    setText("btnMatch", board().autoMatch ? "取消匹配" : "自动匹配");
    get("txtSeeking").setVisible(board().autoMatch);
}

}  // namespace vuro
