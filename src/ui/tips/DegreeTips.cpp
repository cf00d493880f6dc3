#include "ui/tips/DegreeTips.h"

#include <algorithm>

#include "core/KMTimer.h"
#include "engine/Director.h"
#include "engine/widget/ImageView.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr std::string_view kShowTimer = "DegreeTipsOk";
constexpr int64_t kTicks = 20;
constexpr float kDigitStep = 22, kIncreaseStep = 30;
constexpr Size kPlate{620, 110};
constexpr float kPlateY = 200;

ImageView& addSign(Node& panel, std::string_view colour, char sign) {
    return *panel.add(make<ImageView>(valueToString("godui/guide/zlnum/", colour, "_", std::string(1, sign), ".png")));
}

}  // namespace

void DegreeTips::showByDegree(int64_t oldPower, int64_t newPower, bool force) {
    if (!force && UIManager::isShow("EquipGuide")) return;
    if (IsShow()) get("PanelNum").stopAllActions();  // it stays until the new one stands in its place
    const int64_t from = std::min(unseenFrom_.value_or(oldPower), oldPower);
    unseenFrom_ = from;
    KMTimer::delayCall(kShowTimer, 0.1, [this, from, newPower] {
        if (Show(&TipsLayer::Instance().layerForChanges())) initData(from, newPower);
    });
}

void DegreeTips::showSample() {
    if (Show()) initData(12800, 13460);
}

void DegreeTips::AfterCreate() {
    bg()->setAnchor({0.5, 0});
    bg()->setPosition(Director::windowSize().width / 2, kPlateY);
    RemoveMask();
}

Rect DegreeTips::place() { return {{(Director::windowSize().width - kPlate.width) / 2, kPlateY}, kPlate}; }

void DegreeTips::Reset() {
    KMTimer::killTimer(kShowTimer);
    unseenFrom_.reset();
}

void DegreeTips::initData(int64_t oldPower, int64_t newPower) {
    oldPower = std::max<int64_t>(oldPower, 0);
    newPower = std::max<int64_t>(newPower, 0);
    const int64_t increase = newPower - oldPower, step = std::max<int64_t>((increase - 1) / kTicks + 1, 1);
    if (increase > 0) showIncrease(increase, newPower);
    showNumber(oldPower);

    const auto tick = [this, step, newPower, missing = std::make_shared<int64_t>(increase)] {
        unseenFrom_.reset();
        showNumber(newPower - std::max<int64_t>(*missing, 0));
        if (*missing >= 0) {
            *missing -= step;
        } else {
            get("PanelNum").stopAllActions();
            Close(1);
        }
    };
    get("PanelNum")
        .runAction(act::sequence({act::delay(0.5), act::forever(act::sequence({act::call(tick), act::delay(0.05)}))}));
}

void DegreeTips::showIncrease(int64_t increase, int64_t newPower) {
    Widget& panel = get("PanelAddNum");
    panel.removeChildren();
    const std::string text = valueToString("+", increase);
    const float halfWidth = static_cast<float>(text.size()) * kIncreaseStep / 2;
    for (float x = -halfWidth; const char sign : text) {
        ImageView& image = addSign(panel, "g", sign);
        image.setPosition(x, image.height() / 2);
        x += kIncreaseStep;
    }
    const auto digits = static_cast<float>(std::to_string(newPower).size());
    panel.setPosition(get("PanelNum").position().x + (digits + 1) * kDigitStep + halfWidth, 33);
    panel.setScale(3);
    panel.runAction(act::sequence({act::scaleTo(0.3, 1), act::scaleTo(0.2, 1.5f), act::scaleTo(0.2, 1),
                                   act::scaleTo(0.2, 1.2f), act::scaleTo(0.1, 1)}));
}

void DegreeTips::showNumber(int64_t value) {
    Widget& panel = get("PanelNum");
    panel.removeChildren();
    for (float x = 0; const char digit : std::to_string(value)) {
        ImageView& image = addSign(panel, "y", digit);
        image.setPosition(x, image.height());
        x += kDigitStep;
    }
}

}  // namespace vuro
