#pragma once

#include "features/guild/frame/Rows.h"
#include "model/guild/GuildRecords.h"

namespace vuro {

// Members or applicants in a page's "PanelList". A row shows those fields for which its template has a label.
class MemberTable {
public:
    using OnChosen = std::function<void(const FactionMemberRecord&)>;

    // The column heads are named `headPrefix` and the number of their MemberKey; each holds an "arrow" of that number.
    void build(Node& page, std::string_view headPrefix, OnChosen onChosen = {});
    void show(MemberList members);  // in the order given, unless a column has been chosen

    const FactionMemberRecord* selected() const;
    void select(int64_t charId);

private:
    void sortBy(MemberKey key, Node& arrow);
    void redraw();
    void fill(Button& row, int index);

    MemberList members_;
    Rows rows_;
    OnChosen onChosen_;
    std::optional<MemberKey> selSort;
    bool ascending_ = false;
    std::optional<int64_t> Selected;
};

}  // namespace vuro
