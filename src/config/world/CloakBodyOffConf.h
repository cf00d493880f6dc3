#pragma once

#include <array>
#include <cstdint>

namespace vuro {

// Lists run over the facings 0 to 7; the ninth of `offX` and `offY` is the cloak's base offset.
struct CloakOffsetRow {
    int body = 0;
    int faceChange = 0;
    std::array<float, 9> offX{}, offY{}, runOffX{}, runOffY{};
    std::array<int, 8> deepOffset{};
};

namespace CloakBodyOffConf {
const CloakOffsetRow* getDataByBody(int64_t body);  // a role body in either form
}

}  // namespace vuro
