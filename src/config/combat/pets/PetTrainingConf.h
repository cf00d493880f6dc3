#pragma once

#include <span>
#include <string_view>

// Awakening pets, combining them, and the goals of divine beasts.
namespace vuro {

struct PetQiLingRow {
    int item1 = 0, item2 = 0, item3 = 0, item4 = 0;  // amounts
    int money = 0;
};

namespace PetQiLingConf {
const PetQiLingRow* getInfoByPos(int position);  // 1 to 12
}

struct CombinTZRow {
    int index = 0;
    int pet1 = 0, lv1 = 0, pet2 = 0, lv2 = 0;
    int petget = 0;
};

namespace CombinTZConf {
const CombinTZRow* getInfo(int index);
}

struct ShenShouPeiYangRow {
    int id = 0;
    int fosterId = 0, fosterType = 1;
    std::string_view fosterInfo;
    int fosterMax = 10;
    int summonerId = 403;
    std::string_view summonerName = "龟灵圣母";
};

namespace ShenShouPeiYangConf {
std::span<const ShenShouPeiYangRow> getInfo(int summonerId);  // its goals by rising fosterId; empty for other pets
}

}  // namespace vuro
