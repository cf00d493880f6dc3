#pragma once

#include <iterator>
#include <string_view>

// The versions of the installed package, oldest first.
namespace vuro::ApkVersionConf {

struct Row {
    std::string_view desc;
    int index;
    std::string_view version;
};

inline constexpr Row kRows[] = {{"", 1, "0.90.2.0"}};

constexpr const Row& getLatestVersionInfo() { return kRows[std::size(kRows) - 1]; }

}  // namespace vuro::ApkVersionConf
