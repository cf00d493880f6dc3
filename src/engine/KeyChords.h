#pragma once

#include <string_view>

// What the `text` of a KeyPressed event says of the keys that were held with it; empty for a plain press.
namespace vuro::chord {

inline constexpr std::string_view kSelectAll = "select all", kCopy = "copy", kCut = "cut";
inline constexpr std::string_view kSelecting = "shift";  // with a key that moves the caret

}  // namespace vuro::chord
