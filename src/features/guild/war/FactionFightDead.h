#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Counts down to the revival of one who has fallen in the guild war, and offers it at once.
class FactionFightDead final : public Page<FactionFightDead> {
public:
    FactionFightDead();

    void SetData(const Value& record);
    void showSample() override;

private:
    void askToRevive() const;

    int64_t pillsNeeded_ = 1;
};

}  // namespace vuro
