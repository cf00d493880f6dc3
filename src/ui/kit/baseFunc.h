#pragma once

#include <array>
#include <optional>

#include "engine/widget/ImageView.h"
#include "ui/figure/Figure.h"
#include "ui/kit/SmallHelpers.h"

namespace vuro::baseFunc {

struct SkillIconOptions {
    std::optional<Vec2> position;  // of a new icon: the parent's middle
    std::optional<float> scale;
    Ref<ImageView> reuse;
};
// Ids -1 and -2 are the empty and the recommended skill; 0 and lower ones give null. Effect 3 is an animated frame.
// The parent may be null. Its data's "id" is set to the skill, or to -2.
Ref<ImageView> createSkillIconById(Node* parent, int iconId, int effect = 0, const SkillIconOptions& options = {});
Ref<ImageView> createSkillIcon(Node* parent, int skillId, const SkillIconOptions& options = {});

// Most significant first.
constexpr std::array<int, 4> numberToFourByteValue(int64_t value) {
    return {int(value >> 24 & 0xFF), int(value >> 16 & 0xFF), int(value >> 8 & 0xFF), int(value & 0xFF)};
}
constexpr std::pair<int, int> numberToTwoWordValue(int64_t value) { return getHightLowBit(value); }
// Data holds colours as 0xAARRGGBB, unlike rich text.
constexpr Color numberToc3b(int64_t value) { return Color::rgb(uint32_t(value & 0xFFFFFF)); }
constexpr Color numberToc4bWithoutAlpha(int64_t value) { return numberToc3b(value); }
constexpr Color numberToc4b(int64_t value) { return numberToc3b(value).withAlpha(uint8_t(value >> 24)); }

void setEditWidgetText(Widget* widget, const Value& text);  // an edit box cuts it to its limit

// Merges deeply; what the source lacks stays.
void updateTable(Value& destination, const Value& source);

// A figure on the panel's bottom edge that turns under the finger; the own player unless a body is given.
Figure* setPanelObject(Widget* panel, std::string_view sizeKey, int64_t body = 0, bool keepChildren = false);
void changePanelObjectAngle(const Node* panel, float degrees);

// Calls on release, and every 0.2 s once the button has been held for a second.
void setTouchTickEvent(Widget* button, std::function<void()> call);

// One image, PREFIX + character + ".png", for each character, in the panel's middle.
void CreateNumImageByTxt(Node* panel, const Value& text, std::string_view prefix);

// True when the item has an info window of its own, which is opened in place of its tip.
bool showSpecialItemTips(const Value& itemId);

}  // namespace vuro::baseFunc
