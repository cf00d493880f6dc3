#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "base/Geometry.h"
#include "base/Value.h"

// What the files of frame animations and skeletons have in common.
namespace vuro::SheetFile {

Value read(std::string_view path);  // nothing when it is missing or no JSON; any thread

// The "image" that a description names: a plain file name beside it. Empty for any other.
std::string imagePath(std::string_view descriptionPath, const Value& description);

// [x, y, width, height], if that lies inside the picture.
std::optional<Rect> region(const Value& numbers, Size picture);

}  // namespace vuro::SheetFile
