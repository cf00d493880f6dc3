#include "ui/tips/TipsUI.h"

#include <algorithm>

#include "ui/text/RichMarkup.h"

namespace vuro {

void TipsUI::InitData(std::string_view text, float width, std::optional<float> height, float x, float y) {
    constexpr float kPadding = 18, kUsualWidth = 250;
    if (!IsShow()) return;
    Widget& body = get("text");
    body.setSize({width > 0 ? width : kUsualWidth, 0});
    body.setText(ToNewRichStr(text));
    bg()->setSize({body.width() + 2 * kPadding, std::max(body.height(), height.value_or(0)) + 2 * kPadding});
    body.setAnchor({0, 1});
    body.setPosition(kPadding, bg()->height() - kPadding);
    CenterPos();
    bg()->setPosition(bg()->position() + Vec2(x, y));
}

void TipsUI::showSample() {
    if (Show()) InitData("#yellow横扫千军<br>#white连续攻击目标三次，之后需要休息一个回合。", 250);
}

}  // namespace vuro
