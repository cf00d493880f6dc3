#pragma once

#include "ui/tips/BaseUI.h"

namespace vuro {

// A turning mark that keeps all touches from what lies below. Add it to any node; it covers the whole window.
class WaitEnterGame final : public BaseUI {
public:
    static Ref<WaitEnterGame> create();  // initialised and turning

    WaitEnterGame() : BaseUI("WaitEnterGame") {}

    void initData();
    void resetEffectPos();
    void setTipsLabel(std::string_view text) { setChildText("box__tipsLabel", text); }
    void close() { remove(); }

private:
    void onEnterScene() override;
};

}  // namespace vuro
