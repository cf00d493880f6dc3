#pragma once

#include <algorithm>
#include <filesystem>

namespace vuro {

// Into how many processes a test that goes through everything is split: one for each so many files below the folder
// of the repository, so that it splits further as the game grows.
inline int sharesFor(const char* folder, int filesEach) {
    const std::filesystem::recursive_directory_iterator files(std::filesystem::path(VURO_SOURCE) / folder);
    return static_cast<int>(std::distance(begin(files), end(files))) / filesEach + 1;
}

}  // namespace vuro
