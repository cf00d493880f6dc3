#pragma once

#include <vector>

#include "ui/page/BasePage.h"

namespace vuro {

// Where the player chooses the skills for automatic fighting, in their order.
class AutoSkillConfigUI final : public Page<AutoSkillConfigUI> {
public:
    AutoSkillConfigUI();

private:
    void AfterCreate() override;

    std::vector<int> known_;
};

}  // namespace vuro
