/*
 * Builds the mounts and the riding levels at compile time, largely from rules instead of
 * written-out numbers. The lists are named constants because the rows hold just spans of them,
 * which need data that lives on. The lookups give null for an unknown key.
 */
#include "config/world/MountConf.h"

#include "config/Table.h"
#include "config/world/BodyIds.h"

namespace vuro {
namespace {

constexpr int kLevels = 50;
constexpr int kTrainingItem = 780;

// The given numbers, then `rule` of 1 to `Count`.
template <int Count, class Rule, class... Head>
constexpr auto listOf(Rule rule, Head... head) {
    // The count of leading numbers decides where level n stands: at n - 1 without any, at n after
    // one, at n + 1 after two.
    std::array<int, sizeof...(head) + Count> list{head...};
    for (int n = 1; n <= Count; ++n) list[sizeof...(head) + n - 1] = rule(n);
    return list;
}

constexpr auto kSeatedBodies = listOf<g_ROLE_JOB_MAX>(seatedBody);
// Integer division makes a step every ten levels: 25 for 1 to 10, 35 for 11 to 20, 65 for 41 to
// 50.
constexpr auto kRoleLevels = listOf<kLevels>([](int level) { return 25 + (level - 1) / 10 * 10; });
template <int Item>
constexpr auto kItems = listOf<kLevels>([](int level) { return level; }, Item, kTrainingItem);
// Counted in halves so that an integer can express 1.5 a level: kLine<18, 3> holds 18, then 1, 3,
// 4, 6 and so on up to 75.
template <int Attribute, int HalvesALevel>
constexpr auto kLine = listOf<kLevels>([](int level) { return level * HalvesALevel / 2; }, Attribute);

constexpr int kEmptyLine[10] = {}, kStarterLine[10] = {1, 1}, kStarterLevels[4] = {}, kNoSkill[] = {0};
constexpr int kSkills[] = {40000, 40006}, kSkillSteps[] = {100, 300};

// The item that unlocks the mount is also its itemId unless the last argument says otherwise, as
// for 101 with 950 and 704.
template <int UnlockItem>
constexpr MountRow trained(int id, int index, std::string_view name, int body, int mountType = 1,
                           int itemId = UnlockItem) {
    return {.id = id,
            .index = index,
            .sortIdx = index,
            .name = name,
            .mountType = mountType,
            .itemId = itemId,
            .body = {body},
            .onmountbody = kSeatedBodies,
            .unlockRoleLv = kRoleLevels,
            .unlockItemNum = kItems<UnlockItem>,
            .skill = kSkills,
            .lingWuStep = kSkillSteps,
            .lingWuCostJb = 200,
            .lingWuCostNum = 2,
            .shuXing_1 = kLine<9, 4>,
            .shuXing_2 = kLine<11, 4>,
            .shuXing_3 = kLine<18, 3>,
            .shuXing_4 = kLine<30, 3>,
            .shuXing_5 = kEmptyLine,
            .shuXing_6 = kEmptyLine};
}

// A body doesn't identify a mount: 1000405 and 1000406 each serve one that flies and one that
// doesn't. The first row leaves unlockItemNum and lingWuStep empty.
constexpr MountRow kMounts[] = {
    {.id = 1,
     .index = 1,
     .sortIdx = 1,
     .name = "玄灵鹿",
     .itemId = 736,
     .body = {1000401},
     .onmountbody = kSeatedBodies,
     .unlockRoleLv = kStarterLevels,
     .skill = kNoSkill,
     .shuXing_1 = kStarterLine,
     .shuXing_2 = kEmptyLine,
     .shuXing_3 = kEmptyLine,
     .shuXing_4 = kEmptyLine,
     .shuXing_5 = kEmptyLine,
     .shuXing_6 = kEmptyLine},
    trained<950>(101, 2, "九幽狐", 1000402, 1, 704),
    trained<951>(102, 3, "绝地狼", 1000403),
    trained<963>(103, 4, "白虎", 1000405),
    trained<964>(104, 5, "赤焰驹", 1000404),
    trained<967>(105, 6, "竹林熊猫", 1000407),
    trained<952>(107, 7, "火麒麟", 1000406),
    trained<953>(201, 8, "云中鹤", 1000408, MountRow::kFlying),
    trained<954>(202, 9, "筋斗云", 1000410, MountRow::kFlying),
    trained<955>(203, 10, "踏云麒麟", 1000406, MountRow::kFlying),
    trained<956>(205, 11, "御风白虎", 1000405, MountRow::kFlying),
    trained<957>(1001, 12, "双鞍灵龟", 1000411),  // two seats: see res/config/multirider.csv
};

static_assert(Table::isSorted(kMounts));

constexpr int kTopRidingLevel = 30;

constexpr auto kRidingLevels = [] {
    // The seventh entry is for level 30 alone, as 30 / 5 is 6.
    constexpr int kNeededRoleLevel[] = {0, 35, 45, 55, 65, 70, 0};  // for every five levels
    std::array<MountRidingRow, kTopRidingLevel + 1> rows;
    for (int level = 0; level <= kTopRidingLevel; ++level) {
        // Level 1 gives 10, 19 gives 28, 20 gives 30 and 30 gives 50. Odd gains are halved
        // downwards, 21 to 10.
        const int gain = level == 0 ? 0 : level < 20 ? level + 9 : 2 * level - 10;
        // 300 at level 0, 1750 at 29, and 0 at the top, which has no next level.
        const int upExp = level < kTopRidingLevel ? 300 + 50 * level : 0;
        rows[level] = {level,         20000,         kNeededRoleLevel[level / 5],
                       upExp,         {0, gain},     {1, gain / 2},
                       {2, gain / 2}, {3, gain / 2}, {4, gain}};
    }
    return rows;
}();

}  // namespace

std::span<const MountRow> MountConf::data() { return kMounts; }
const MountRow* MountConf::getDataById(int64_t id) { return Table::find(kMounts, id); }

std::span<const MountRidingRow> MountRidingConf::data() { return kRidingLevels; }
const MountRidingRow* MountRidingConf::getDataByLevel(int level) {
    return Table::find(kRidingLevels, level, &MountRidingRow::level);
}

}  // namespace vuro
