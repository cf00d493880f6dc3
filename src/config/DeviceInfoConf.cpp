#include "config/DeviceInfoConf.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Text.h"

namespace vuro::DeviceInfoConf {
namespace {

constexpr int kUnknownLevel = 2;

constexpr Row kRows[] = {
    {"SDM845", "", 4, "高通骁龙845"},         {"SDM850", "", 4, "高通骁龙850"},
    {"MSM8998", "", 4, "高通骁龙835"},        {"Kirin", "970", 4, "海思kirin970"},
    {"Kirin", "980", 4, "海思kirin980"},      {"Exynos", "8895", 4, "三星Exynos 8895"},
    {"Exynos", "9810", 4, "三星Exynos 9810"}, {"MSM8996", "", 3, "高通骁龙820或821"},
    {"MSM8994", "", 3, "高通骁龙810"},        {"MSM8992", "", 3, "高通骁龙808"},
    {"MSM8992", "", 3, "高通骁龙808"},        {"SDM710", "", 3, "高通骁龙710"},
    {"SDM730", "", 3, "高通骁龙730"},         {"SDM670", "", 3, "高通骁龙670"},
    {"SDM660", "", 3, "高通骁龙660"},         {"SDM636", "", 3, "高通骁龙636"},
    {"SDM630", "", 3, "高通骁龙630"},         {"MSM8976", "", 3, "高通骁龙652或653"},
    {"MSM8956", "", 3, "高通骁龙650"},        {"Exynos", "8890", 3, "三星Exynos 8890"},
    {"Exynos", "7420", 3, "三星Exynos 7420"}, {"Kirin", "960", 3, "海思kirin960"},
    {"Kirin", "710", 3, "海思kirin710"},      {"Kirin", "955", 3, "海思kirin955"},
    {"Kirin", "950", 3, "海思kirin950"},      {"Kirin", "935", 3, "海思kirin935"},
    {"Kirin", "930", 3, "海思kirin930"},      {"Kirin", "659", 2, "海思kirin659"},
    {"MT6799", "", 3, "联发科helio X30"},     {"MT6797X", "", 3, "联发科helio X27"},
    {"MT6797T", "", 3, "联发科helio X25"},    {"MT6797D", "", 3, "联发科helio X23"},
    {"MT6797", "", 3, "联发科helio X20"},     {"MT6757CD", "", 3, "联发科helio P25"},
    {"MT6763T", "", 3, "联发科helio P23"},    {"MT6757", "", 3, "联发科helio X20"},
    {"MT6755S", "", 3, "联发科helio P18"},    {"MT6755T", "", 3, "联发科helio X15"},
};

std::string hardwareName(std::string_view cpuInfo) {
    for (const std::string& line : split(cpuInfo, "\n")) {
        const auto fields = split(line, ":");
        if (trim(fields[0]) == "Hardware") return fields.size() > 1 ? std::string(trim(fields[1])) : "";
    }
    return {};
}

}  // namespace

std::span<const Row> data() { return kRows; }

int levelOfCpuInfo(std::string_view cpuInfo) {
    const std::string name = hardwareName(cpuInfo);
    if (name.empty()) {
        cclog("get cpu hardware fail.");
        return kUnknownLevel;
    }
    cclog("get cpu hardware :" + name);
    const auto match = std::ranges::find_if(kRows, [&](const Row& row) {
        return name.find(row.key1) != std::string::npos && name.find(row.key2) != std::string::npos;
    });
    return match == std::end(kRows) ? kUnknownLevel : match->level;
}

}  // namespace vuro::DeviceInfoConf
