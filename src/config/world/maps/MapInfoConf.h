#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace vuro {

struct MapRow {
    static constexpr int kOrdinary = 1, kHouse = 2;

    int id = 0;
    std::string_view name;
    std::string_view mapkey;  // several maps may share one
    std::string_view music;   // under "sound/"
    int type = kOrdinary;
    std::string_view colorType = "default";
    int colorInfo = 0;  // for the two switch-colour modes

    std::string path() const;  // of the map file
};

namespace MapInfoConf {

inline constexpr int kLocalTestMap = 9001;

std::span<const MapRow> data();
const MapRow* getMapInfoDataById(int64_t id);

// Where a flying mount can take off.
constexpr bool hasOpenSky(int mapId) {
    constexpr int kInn = 1101, kFirstClosedMap = 2002, kFirstStoryMap = 2131, kLastStoryMap = 2133;
    return mapId != kInn && (mapId < kFirstClosedMap || (mapId >= kFirstStoryMap && mapId <= kLastStoryMap));
}

// The offline test mode enters its row, which stays from then on.
void addLocalTestRow();

}  // namespace MapInfoConf

}  // namespace vuro
