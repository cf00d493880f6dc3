#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

// A map for idle farming.
struct GuajiMapRow {
    int index = 0;
    int mapid = 0;
    std::string_view name;
    int minlv = 0, maxlv = 0;  // both included
    int body = 0;
    SmallList<int, 5> petlist;
};

namespace GuajiMapConf {
std::span<const GuajiMapRow> getData();
const GuajiMapRow* getInfo(int index);
}  // namespace GuajiMapConf

}  // namespace vuro
