#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// Covers the screen while a new role is being made.
class WaitGame final : public Page<WaitGame> {
public:
    WaitGame() : Page("WaitGame") { setLayout(""); }

private:
    void AfterCreate() override;
};

}  // namespace vuro
