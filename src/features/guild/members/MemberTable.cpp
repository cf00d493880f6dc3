#include "features/guild/members/MemberTable.h"

#include "base/Find.h"
#include "core/func/Times.h"
#include "ui/page/OnTap.h"

namespace vuro {

void MemberTable::build(Node& page, std::string_view headPrefix, OnChosen onChosen) {
    *this = {};
    onChosen_ = std::move(onChosen);
    rows_.build(*page.find("PanelList"), &members_, [this](Button& row, int index) { fill(row, index); });
    for (int column = 1; auto* head = page.find<Widget>(valueToString(headPrefix, column)); ++column) {
        onTap(*head, [this, column, arrow = head->find(valueToString("arrow", column))] {
            sortBy(static_cast<MemberKey>(column), *arrow);
        });
    }
}

void MemberTable::show(MemberList members) {
    members_ = std::move(members);
    redraw();
}

const FactionMemberRecord* MemberTable::selected() const {
    return findEntry(members_, Selected, &FactionMemberRecord::id);
}

void MemberTable::select(int64_t charId) {
    Selected = charId;
    rows_.update();
}

void MemberTable::sortBy(MemberKey key, Node& arrow) {
    selSort = key;
    ascending_ = arrow.scale().y > 0;
    arrow.setScale(1, ascending_ ? -1 : 1);
    redraw();
    rows_.scrollTo(0);
}

void MemberTable::redraw() {
    if (selSort) sortMembers(members_, *selSort, ascending_);
    rows_.update();
}

void MemberTable::fill(Button& row, int index) {
    const FactionMemberRecord& member = members_[index];
    const std::pair<std::string_view, Value> fields[] = {
        {"txtName", member.name},
        {"txtLevel", valueToString(member.level, "级")},
        {"txtJob", member.jobName()},
        {"txtPost", GuildPosts::nameOf(member.post)},
        {"txtAct", fraction(member.contri, member.ttcontri)},
        {"txtTime", ChangeTime(member.time)},
        {"txtWeekAct", member.weeklyContribution(Func::getCurServerTime())}};
    for (const auto& [label, text] : fields) {
        if (row.find(label)) setFitted(row, label, text);
    }
    if (Node* lamp = row.find("imgOnline")) lamp->setVisible(member.online);
    shadeRow(row, index);
    row.setSelected(member.id == Selected);
    onTap(row, [this, member] {
        select(member.id);
        if (onChosen_) onChosen_(member);
    });
}

}  // namespace vuro
