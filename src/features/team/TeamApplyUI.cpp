#include "features/team/TeamApplyUI.h"

#include "features/team/TeamBoard.h"

namespace vuro {

TeamApplyUI::TeamApplyUI() : Page("TeamApplyUI") { button("btnRefuseAll", TeamRequests::refuseAllAppliers); }

void TeamApplyUI::showSample() {
    TeamBoard::getInstance().appliers = {{1, 1, "叶小满", 42, 8}, {2, 2, "醉山翁", 57, 11}};
    Show();
}

void TeamApplyUI::AfterCreate() {
    list_ = EntryList::fill(get("appliers"), "暂时没有人申请入队");
    watch(TeamBoard::getInstance().changed, [this] { redraw(); });
    redraw();
}

void TeamApplyUI::redraw() {
    std::vector<ListEntry> entries;
    for (const TeamMember& applier : TeamBoard::getInstance().appliers) {
        const auto answer = [&](bool yes) { return std::bind_front(TeamRequests::answerApplier, applier.oid, yes); };
        entries.push_back({.job = applier.job,
                           .hd = applier.hd,
                           .title = applier.name,
                           .detail = levelAndJob(applier.level, applier.job),
                           .actions = {{"btnAccept", "同意", answer(true)}, {"btnReject", "拒绝", answer(false)}}});
    }
    get("btnRefuseAll").setEnabled(!entries.empty());
    list_->show(std::move(entries));
}

}  // namespace vuro
