#pragma once

#include "features/guild/frame/Rows.h"
#include "features/guild/members/MemberSection.h"

namespace vuro {

// The guild's recent events.
class FactionMsg final : public MemberSection, public Single<FactionMsg> {
public:
    FactionMsg() : MemberSection("FactionMsg", "btnList3") {}

    void SetData(const Value& reply);
    void showSample() override;

private:
    struct Entry {
        int64_t time = 0;
        std::string markup;
    };

    void fill() override;

    std::vector<Entry> data;
    Rows rows_;
};

}  // namespace vuro
