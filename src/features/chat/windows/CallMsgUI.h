#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The lines that have named the own player.
class CallMsgUI final : public Page<CallMsgUI> {
public:
    CallMsgUI();

    void showSample() override;

private:
    void AfterCreate() override;

    void redraw();
};

}  // namespace vuro
