#pragma once

#include "features/chat/input/ChatComposer.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Where a line for the loudspeaker is written.
class DaLaBaChatUI final : public Page<DaLaBaChatUI> {
public:
    DaLaBaChatUI();

    bool showUI(bool notify);  // false below its level

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void updateXiaoLaBaNum();
    void send();

    Weak<ChatComposer> composer_;
};

}  // namespace vuro
