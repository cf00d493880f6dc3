#pragma once

#include <span>
#include <string_view>

// The topics of the help window.
namespace vuro::HelpConf {

struct Row {
    int index;
    int mtype;    // the group
    int subType;  // 0: its heading
    std::string_view name;
    int level;
    std::string_view desc1, desc2;  // summary and body, rich text
    std::string_view gotoKey;       // link key; may be empty
};

std::span<const Row> getInfo();

}  // namespace vuro::HelpConf
