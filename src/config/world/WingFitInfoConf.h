#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>

namespace vuro {

// On these bodies and mounts the wing model `id` replaces the worn wing `baseId`.
struct WingFitRow {
    int baseId = 0, id = 0, index = 0;
    std::array<int, 1> bodyId{};
    std::span<const int> mountId;
};

namespace WingFitInfoConf {
const WingFitRow* getConfig(int position);  // from 1
std::optional<int> getRealWingId(int64_t body, int64_t mountBody, int64_t baseWing);
}  // namespace WingFitInfoConf

}  // namespace vuro
