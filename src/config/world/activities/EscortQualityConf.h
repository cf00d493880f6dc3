#pragma once

#include <array>
#include <string_view>

namespace vuro {

// A grade of cargo.
struct EscortQualityRow {
    struct Share {
        int itemId = 0, count = 0;
    };
    using Cargo = std::array<Share, 3>;

    int quality = 0;
    std::string_view name;
    int gold = 0;      // ingots to set out
    int safeTime = 0;  // seconds from the start in which it can't be robbed
    Cargo item{};
    Cargo reward1{}, reward2{};  // what the first and the second robber take
};

namespace EscortQualityConf {
const EscortQualityRow* getQualityByQuality(int quality);
}

}  // namespace vuro
