#pragma once

#include <span>
#include <string_view>

// Performance levels of phone processors, from 1 (weakest) to 4.
namespace vuro::DeviceInfoConf {

struct Row {
    std::string_view key1, key2;  // what the hardware name must contain
    int level;
    std::string_view desc;
};

std::span<const Row> data();

// The level of an Android phone by the text of its /proc/cpuinfo; 2 for an unknown processor.
int levelOfCpuInfo(std::string_view cpuInfo);

}  // namespace vuro::DeviceInfoConf
