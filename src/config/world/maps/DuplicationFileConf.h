#pragma once

#include <string>
#include <string_view>

namespace vuro::DuplicationFileConf {

// The file that really holds what the path names; most hold themselves.
std::string getRealPath(std::string_view filePath);

}  // namespace vuro::DuplicationFileConf
