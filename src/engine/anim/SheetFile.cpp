/*
 * Reads a JSON description and checks the picture name and rectangles in it before a loader uses
 * them.
 */
#include "engine/anim/SheetFile.h"

#include "base/Json.h"
#include "engine/io/Files.h"

namespace vuro {

Value SheetFile::read(std::string_view path) {
    const auto text = Files::read(path);
    return text ? parseJson(*text).value_or(Value()) : Value();
}

std::string SheetFile::imagePath(std::string_view descriptionPath, const Value& description) {
    const std::string name = description["image"].toText();
    if (name.find('/') != name.npos || !Files::isResourcePath(name)) return {};
    return std::string(descriptionPath.substr(0, descriptionPath.rfind('/') + 1)) + name;
}

std::optional<Rect> SheetFile::region(const Value& numbers, Size picture) {
    // List entries count from 1. In a picture of 100 by 100, [2, 2, 120, 120] shrinks to 98 by 98
    // when intersected, so it is refused.
    const Rect rect(numbers[1].toInt(), numbers[2].toInt(), numbers[3].toInt(), numbers[4].toInt());
    if (rect.empty() || rect.intersection({{}, picture}) != rect) return std::nullopt;
    return rect;
}

}  // namespace vuro
