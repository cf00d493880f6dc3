#pragma once

#include "ui/notice/WaitEnterGame.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Covers the screen while a new role is being made.
class WaitGame final : public Page<WaitGame> {
public:
    WaitGame() : Page("WaitGame") { setLayout(""); }

private:
    void AfterCreate() override {
        mask()->setOpacity(0);
        bg()->add(WaitEnterGame::create())->setTipsLabel("创建角色中...");
    }
};

}  // namespace vuro
