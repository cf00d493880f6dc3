#pragma once

#include "model/guild/GuildRecords.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Gives a member another post.
class FactionCommission final : public Page<FactionCommission> {
public:
    FactionCommission();

    void appoint(int64_t charId);  // opens it, or says why not
    void ShowByPost(const FactionMemberRecord& target);
    void showSample() override;

private:
    void AfterCreate() override;
    void Reset() override { target_ = {}; }
    void choose(std::optional<int> post);
    void confirm();

    FactionMemberRecord target_;
    std::optional<int> tag;  // the chosen post
};

}  // namespace vuro
