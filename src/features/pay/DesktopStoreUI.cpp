#include "features/pay/DesktopStoreUI.h"

namespace vuro {

DesktopStoreUI::DesktopStoreUI() : Page("DesktopStoreUI") {
    button("btnPay", [this] { answer(true), Close(); });
    button("btnCancelPay", [this] { Close(); });
}

void DesktopStoreUI::ask(std::string_view goodsName, double price, std::function<void(bool)> onAnswer) {
    const bool shown = Show();
    onAnswer_ = std::move(onAnswer);
    if (!shown) return answer(false);
    setText("txtGoods", goodsName);
    setText("txtPrice", valueToString(price, "元"));
}

void DesktopStoreUI::answer(bool paid) {
    if (const auto onAnswer = std::exchange(onAnswer_, {})) onAnswer(paid);
}

}  // namespace vuro
