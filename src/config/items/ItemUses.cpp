#include "config/items/ItemUses.h"

#include <algorithm>

#include "core/constants/Items.h"

namespace vuro {
namespace {

// What someone or something takes from the bag: smiths, guilds, the army, the apothecary, windows and events.
constexpr int kAskedFor[] = {110,  200,  605,  609,  900,  901,  902,  903,  904,   905,   906,   907,   3011, 3101,
                             4008, 4013, 5000, 5001, 5041, 5057, 5058, 6018, 18101, 18102, 18103, 18104, 90009};
static_assert(std::ranges::is_sorted(kAskedFor));
constexpr std::string_view kTreasure = "财宝";  // merchants pay a good price for it

constexpr int kHerbs = 1, kOres = 2;           // the kinds of life-skill materials that are worked up
constexpr int kWithoutEffect[] = {105, 1526};  // "use" leads to a screen that can't spend them

}  // namespace

bool isHoardMap(int itemId) { return itemId == 5101 || itemId == 18002; }

bool isOfUse(const ItemRow& item) {
    if (item.type == g_ITEM_TYPE_CAILIAO_ITEM) return item.subType == kHerbs || item.subType == kOres;
    return (item.use == 1 && std::ranges::count(kWithoutEffect, item.id) == 0) || item.wear == 1 ||
           !item.fight.empty() || !item.petType.empty() || item.typeDesc == kTreasure ||
           std::ranges::binary_search(kAskedFor, item.id);
}

std::string whatFor(const ItemRow& item) {
    constexpr int kSuperSkillStone = 236;  // raises the baby's skills, though it is priced like a keepsake
    if (item.recovery == 0 || item.id == kSuperSkillStone || (isOfUse(item) && item.typeDesc != kTreasure))
        return std::string(item.desc);
    constexpr int kWellPaid = 4000;
    return (item.recoveryPrice >= kWellPaid ? "商人抢着收购的珍材，每件可卖" : "没有别的用处，每件可卖") +
           std::to_string(item.recoveryPrice) + "银两。";
}

}  // namespace vuro
