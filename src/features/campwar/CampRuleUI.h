#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

class CampRuleUI final : public Page<CampRuleUI> {
public:
    CampRuleUI();

private:
    void AfterCreate() override;
};

}  // namespace vuro
