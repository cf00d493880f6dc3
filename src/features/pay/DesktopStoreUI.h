#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The pay screen of the desktop's stand-in for a store.
class DesktopStoreUI final : public Page<DesktopStoreUI> {
public:
    DesktopStoreUI() : Page("DesktopStoreUI") {
        button("btnPay", [this] { answer(true), Close(); });
        button("btnCancelPay", [this] { Close(); });
    }

    // Answers once; to close the window in any other way is to cancel.
    void ask(std::string_view goodsName, double price, std::function<void(bool paid)> onAnswer) {
        const bool shown = Show();
        onAnswer_ = std::move(onAnswer);
        if (!shown) return answer(false);
        setText("txtGoods", goodsName);
        setText("txtPrice", valueToString(price, "元"));
    }

    void showSample() override { ask("60元宝", 6, {}); }

private:
    void BeforeClose() override { answer(false); }

    void answer(bool paid) {
        if (const auto onAnswer = std::exchange(onAnswer_, {})) onAnswer(paid);
    }

    std::function<void(bool)> onAnswer_;
};

}  // namespace vuro
