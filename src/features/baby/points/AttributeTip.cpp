#include "features/baby/points/AttributeTip.h"

#include "config/combat/AbilityConf.h"
#include "engine/widget/Label.h"
#include "features/baby/BabyWidgets.h"
#include "ui/kit/Placement.h"

namespace vuro::AttributeTip {
namespace {

using BabyWidgets::part;

constexpr float kWidestText = 200, kNarrowestText = 100, kLowest = 50, kHighest = 550;
constexpr float kMargin = 10, kLineGap = 4, kDistance = 8;

Label& write(const Widget& tip, std::string_view name, std::string_view text) {
    auto& label = part<Label>(tip, name);
    label.setAutoSize(true);
    label.setText(text);
    if (label.width() > kWidestText) label.setSize({kWidestText, 0});
    label.setAnchor({0.5, 1});
    return label;
}

void fill(Widget& tip, const PetAttrTip& texts) {
    Label &title = write(tip, "tipsTitle", texts.title), &info = write(tip, "tipsInfo", texts.info);
    const float titleHeight = title.textSize().height;
    const Size size{std::max({title.width(), info.width(), kNarrowestText}) + 2 * kMargin,
                    std::clamp(titleHeight + info.textSize().height + 2 * kMargin + kLineGap, kLowest, kHighest)};
    tip.setSize(size);
    title.setPosition(size.width / 2, size.height - kMargin);
    info.setPosition(size.width / 2, size.height - kMargin - titleHeight - kLineGap);
}

void placeBeside(Widget& tip, const Widget& label) {
    const Node& room = *tip.parent();
    const Vec2 low = room.toLocal(label.worldBox().origin());
    const float right = low.x + label.width() + kDistance;
    const float x = right + tip.width() <= room.width() ? right : low.x - kDistance - tip.width();
    placeCorner(tip, {x, low.y + label.height() - tip.height()});
}

}  // namespace

// It hears a touch ahead of the widgets, so that a tap on another label shows that one's tip.
void install(Widget& tip) {
    tip.addTouchListener({.ended = [&tip](Touch&) { tip.setVisible(false); }, .swallow = false, .priority = -1});
}

void explain(Widget& tip, Widget& label, std::string_view key) {
    const auto texts = PetAttrTipsConf::getTips(key);
    if (!texts) return;
    label.onClick([&tip, &label, texts = *texts] {
        fill(tip, texts);
        placeBeside(tip, label);
        tip.setVisible(true);
    });
}

}  // namespace vuro::AttributeTip
