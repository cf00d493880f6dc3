#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The activities and stages where badge stones are found; a tap leads there.
class BadgeStoneSourceUI final : public Page<BadgeStoneSourceUI> {
public:
    BadgeStoneSourceUI();

private:
    void AfterCreate() override;
};

}  // namespace vuro
