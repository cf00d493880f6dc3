#pragma once

#include <span>
#include <string_view>

#include "config/world/RowText.h"

// The guide to growing stronger: a tree of three levels, written out in order.
namespace vuro::MoreStrongerConf {

struct Row {
    int index;
    int firstType, secondType, thirdType;  // a heading has 0 for the levels below it
    std::string_view name;
    int level;
    RowText desc1;           // the level in words
    std::string_view desc2;  // rich text
    int icon;
    std::string_view gotoKey;  // link key; may be empty
};

std::span<const Row> getData();

}  // namespace vuro::MoreStrongerConf
