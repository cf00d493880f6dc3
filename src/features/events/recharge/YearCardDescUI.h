#pragma once

#include "features/rewards/HubPage.h"

namespace vuro {

// What the month card and the year card bring, and the way to buy them.
class YearCardDescUI final : public HubPage {
public:
    YearCardDescUI() : HubPage("YearCardDescUI") {}

private:
    void AfterCreate() override;
    void refresh() override;
};

}  // namespace vuro
