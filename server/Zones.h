#pragma once

#include <string>
#include <vector>

namespace vuro::server {

enum class RealmState { Maintenance = -2, NotOpen = -1, Locked = 0, Smooth = 1, Crowded = 2, Full = 3 };
enum class RealmBadge { None = 0, Recommended = 3, New = 4 };

// What the player knows as a server. Each has roles and maps of its own.
struct Realm {
    int id;
    std::string name;
    RealmState state = RealmState::Smooth;
    RealmBadge badge = RealmBadge::None;
    int mergedInto = 0;

    int hostId() const { return mergedInto ? mergedInto : id; }
};

struct Zone {
    int id;
    std::string name;
    std::vector<Realm> realms;
};

inline std::vector<Zone> defaultZones() {
    return {
        {1,
         "一区",
         {{101, "昆仑仙境", RealmState::Smooth, RealmBadge::Recommended},
          {102, "东海龙宫", RealmState::Crowded},
          {103, "西岐古城", RealmState::Smooth, RealmBadge::None, 101}}},
        {2,
         "二区",
         {{201, "陈塘风云", RealmState::Full, RealmBadge::New},
          {202, "碧游问道", RealmState::Maintenance},
          {203, "朝歌夜雨", RealmState::NotOpen}}},
    };
}

}  // namespace vuro::server
