#pragma once

#include <stdexcept>
#include <string_view>

#include "engine/widget/Widget.h"

// Trees of widgets from JSON; docs/layouts.md tells how to write them.
namespace vuro {

// Its text names the file, the widget and the fault.
struct LayoutError : std::runtime_error {
    using runtime_error::runtime_error;
};

// Reads `res/layouts/FOLDER/NAME.json` anew; `name` is "FOLDER/NAME" or just "NAME". The root is sized and placed
// inside `area`, by default the window; without "at" or "position" its lower left corner stands at (0, 0). Null when
// there is no such file (logged) or it has a fault (a reported error).
Ref<Widget> loadLayout(std::string_view name, std::optional<Size> area = {});
bool layoutExists(std::string_view name);

// The same from a description in code: buildLayout(Value::table({{"style", "button"}, {"text", "确定"}})).
// Throws LayoutError.
Ref<Widget> buildLayout(const Value& description, std::optional<Size> area = {});

// One widget of a style in styles.json, at position (0, 0): makeStyled<Label>("textSmall"). Throws LayoutError.
template <class T = Widget>
Ref<T> makeStyled(std::string_view style) {
    auto widget = std::dynamic_pointer_cast<T>(buildLayout(Value::table({{"style", style}})));
    if (!widget) throw LayoutError("the style '" + std::string(style) + "' makes another type of widget");
    widget->setPosition({});
    return widget;
}

// A colour by its name in styles.json ("ink", "gold" …), or "#RRGGBB" or "#RRGGBBAA". Throws LayoutError.
Color styleColor(std::string_view name);

}  // namespace vuro
