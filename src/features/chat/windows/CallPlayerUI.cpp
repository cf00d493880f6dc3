#include "features/chat/windows/CallPlayerUI.h"

#include "core/constants/Player.h"
#include "engine/layout/Layout.h"
#include "engine/widget/EditBox.h"
#include "features/chat/cells/CellParts.h"
#include "features/chat/windows/ChatPanel.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/RoleHead.h"
#include "ui/list/ReusingGrid.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

using Candidate = CallPlayerUI::Candidate;

constexpr Size kSlot{218, 70};
constexpr double kCloseDelay = 0.1;

std::vector<Candidate> onlineGuildMembers() {
    std::vector<Candidate> members;
    for (const FactionMemberRecord& member : Guild::GetOnLineMember())
        members.push_back({member.id, member.name, member.level, member.job, member.hd});
    return members;
}

std::vector<Candidate> teamMembers() {
    std::vector<Candidate> members;
    for (const TeamMember& member : Team::getInstance().teamMember())
        members.push_back({member.char_id, member.name, member.level, member.job, member.hd});
    return members;
}

std::string_view jobName(int job) {
    return job >= 0 && job < std::ssize(g_ROLE_JOB_NAME_DATA) ? g_ROLE_JOB_NAME_DATA[job] : "";
}

}  // namespace

CallPlayerUI::CallPlayerUI() : Page("CallPlayerUI") {
    button("ssBtn", [this] { searchAnew(); });
}

void CallPlayerUI::showUIByType(int type) {
    Close();
    callType_ = type;
    Show();
}

void CallPlayerUI::showSample() {
    if (Show())
        list({{1, "乾元山金光洞太乙真人门下", 42, 8},
              {2, "醉山翁", 67, 11},
              {3, "踏雪无痕大侠", 100, 3},
              {4, "方采薇", 39, 2}});
}

void CallPlayerUI::AfterCreate() {
    const auto makeCell = [] { return loadLayout("chat/CandidateCell"); };
    list_ = InitGrid(get("listPanel"), &playerListData_, kSlot, makeCell,
                     [this](Widget& cell, int index) { fill(cell, index); });
    get<EditBox>("input").onEdit([this](EditEvent event, bool byKey) {
        if (event == EditEvent::Return && byKey) searchAnew();
    });
    search();
    watch(Guild::events().membersChanged, [this] { search(); });
    watch(Team::getInstance().changed, [this] { search(); });
}

void CallPlayerUI::BeforeClose() {
    callType_ = factionType;
    playerListData_.clear();
}

void CallPlayerUI::searchAnew() {
    search();
    list_->jumpToTop();
}

void CallPlayerUI::search() {
    std::vector<Candidate> candidates = callType_ == factionType ? onlineGuildMembers() : teamMembers();
    std::erase_if(candidates, [filter = get("input").text()](const Candidate& candidate) {
        return candidate.id == OwnPlayer::getInstance().charId() || candidate.name.find(filter) == std::string::npos;
    });
    list(std::move(candidates));
}

void CallPlayerUI::list(std::vector<Candidate> candidates) {
    playerListData_ = std::move(candidates);
    list_->Update();
}

void CallPlayerUI::fill(Widget& cell, int index) {
    const Candidate& candidate = playerListData_.at(index);
    cell.setName(valueToString("candidate", index + 1));
    RoleHead::create(cell.find<ImageView>("portrait"), candidate.job, std::max(candidate.hd, 1));
    cell.find<Widget>("name")->setText(candidate.name);
    cell.find<Widget>("level")->setText(valueToString("Lv.", candidate.level));
    cell.find<Widget>("job")->setText(jobName(candidate.job));
    cell.onClick([this, name = candidate.name] {
        ChatPanel::getInstance().setCallPlayerInput(name);
        Close(kCloseDelay);
    });
}

}  // namespace vuro
