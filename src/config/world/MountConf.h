#pragma once

#include <array>
#include <cstdint>
#include <span>
#include <string_view>

namespace vuro {

struct MountRow {
    static constexpr int kFlying = 3;

    int id = 0;
    int index = 0, sortIdx = 0;  // in the mount screen's list
    std::string_view name;
    int mountType = 1;
    int itemId = 0, openFlag = 0, unlockLv = 0;
    std::array<int, 1> body{};
    std::span<const int> onmountbody;    // the seated body of each role, role 1 first
    std::span<const int> unlockRoleLv;   // by mount level
    std::span<const int> unlockItemNum;  // the unlock item, the level-up item, then a count for each level
    std::span<const int> skill;
    std::span<const int> lingWuStep;
    int lingWuCostJb = 0, lingWuCostNum = 0;
    // An attribute index, then its value at each level. A line of zeros grants nothing.
    std::span<const int> shuXing_1, shuXing_2, shuXing_3, shuXing_4, shuXing_5, shuXing_6;

    bool flies() const { return mountType == kFlying; }
};

struct MountRidingRow {
    int level = 0;
    int costMoney = 0, needLevel = 0, upExp = 0;
    // An attribute index and its value.
    std::array<int, 2> shuXing_1{}, shuXing_2{}, shuXing_3{}, shuXing_4{}, shuXing_5{}, shuXing_6{};
};

namespace MountConf {
std::span<const MountRow> data();
const MountRow* getDataById(int64_t id);
}  // namespace MountConf

namespace MountRidingConf {
std::span<const MountRidingRow> data();
const MountRidingRow* getDataByLevel(int level);
}  // namespace MountRidingConf

}  // namespace vuro
