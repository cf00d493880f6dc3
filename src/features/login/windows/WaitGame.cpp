#include "features/login/windows/WaitGame.h"

#include "ui/notice/WaitEnterGame.h"

namespace vuro {

void WaitGame::AfterCreate() {
    mask()->setOpacity(0);
    bg()->add(WaitEnterGame::create())->setTipsLabel("创建角色中...");
}

}  // namespace vuro
