#pragma once

#include "features/guild/members/MemberSection.h"
#include "features/guild/members/MemberTable.h"

namespace vuro {

// All members, and what the own post allows to do with them.
class FactionMember final : public MemberSection, public Single<FactionMember> {
public:
    FactionMember();

private:
    void fill() override;
    void refresh();
    void assign() const;
    void kick() const;

    MemberTable table_;
};

}  // namespace vuro
