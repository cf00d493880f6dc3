#pragma once

#include <stdexcept>
#include <string_view>

#include "engine/map/MapFile.h"

// The text of a map file. Reads no files, so that the art tool can share it.
namespace vuro {

inline constexpr char kPropKindsPath[] = "map/props.txt";

struct MapError : std::runtime_error {
    using runtime_error::runtime_error;
};

// `propKinds` is the text at kPropKindsPath. Throws a MapError that names the line and the fault.
MapFile parseMap(std::string_view text, std::string_view propKinds);

}  // namespace vuro
