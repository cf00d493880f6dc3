/*
 * Picks the advice for a role: which skills of its class to raise now, and the tip for when that
 * is done. Rows are ordered by class, then by the role level from which they apply. getInfoByJob
 * turns the rows of a class round, and getInfoByJobLevel relies on that order to take the first
 * row the role has reached.
 */
#include "config/combat/skills/SkillLevelUpConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// A tip names the role level at which the next row of its class begins, so the two must change
// together. Class 2 has no rows at 20 or 25, hence its first tip says 35.
constexpr std::string_view kUntil20 = "目前暂时没有推荐升级方案，20级后再来吧！";
constexpr std::string_view kUntil25 = "目前暂时没有推荐升级方案，25级后再来吧！";
constexpr std::string_view kUntil35 = "目前暂时没有推荐升级方案，35级后再来吧！";
constexpr std::string_view kUntil60 = "目前暂时没有推荐升级方案，60级后再来吧！";
constexpr std::string_view kUntil80 = "目前暂时没有推荐升级方案，80级后再来吧！";
constexpr std::string_view kUntil100 = "目前暂时没有推荐升级方案，100级后再来吧！";
constexpr std::string_view kDone = "恭喜你，你全部职业技能都已经满级了！";

// The targets respect the skill level bands in TblSkillEntryConf, which begin at 8, 15, 20 and 25.
// A role of level 60 is sent to 19 at most, since 20 needs role level 80.
constexpr SkillLevelUpRow kRows[] = {
    {1, 0, kUntil20, {"1001_7"}},
    {1, 20, kUntil35, {"1004_1", "1201_1"}},
    {1, 35, kUntil60, {"1004_1", "1201_1", "1101_1", "1102_1<>1002_14", "1201_8<>1202_8"}},
    {1, 60, kUntil80, {"1003_19<>1002_19", "1201_15<>1202_15"}},
    {1, 80, kUntil100, {"1003_24<>1002_24", "1201_20<>1202_20"}},
    {1, 100, kDone, {"1003_25<>1002_25", "1201_25<>1202_25"}},
    {2, 0, kUntil35, {"2201_7<>2202_7"}},
    {2, 35, kUntil60, {"2201_14<>2202_14", "2203_8<>2001_8"}},
    {2, 60, kUntil80, {"2205_19<>2201_19<>2202_19", "2203_15<>2001_15"}},
    {2, 80, kUntil100, {"2205_24<>2201_24<>2202_24", "2203_20<>2001_20"}},
    {2, 100, kDone, {"2205_25<>2201_25<>2202_25", "2203_25<>2001_25"}},
    {3, 0, kUntil25, {"6001_7<>6002_7"}},
    {3, 25, kUntil35, {"6101_1", "6201_1"}},
    {3, 35, kUntil60, {"6001_14<>6002_14", "6003_8<>6004_8"}},
    {3, 60, kUntil80, {"6005_19<>6001_19<>6002_19", "6003_15<>6004_15"}},
    {3, 80, kUntil100, {"6005_24<>6001_24<>6002_24", "6003_20<>6004_20"}},
    {3, 100, kDone, {"6005_25<>6001_25<>6002_25", "6003_25<>6004_25"}},
    {4, 0, kUntil25, {"4002_7<>4001_7"}},
    {4, 25, kUntil35, {"4201_1", "4101_1"}},
    {4, 35, kUntil60, {"4002_14<>4001_14", "4004_8<>4003_8"}},
    {4, 60, kUntil80, {"4005_19<>4002_19<>4001_19", "4004_15<>4003_15"}},
    {4, 80, kUntil100, {"4005_24<>4002_24<>4001_24", "4004_20<>4003_20"}},
    {4, 100, kDone, {"4005_25<>4002_25<>4001_25", "4004_25<>4003_25"}},
    {5, 0, kUntil25, {"5201_7"}},
    {5, 25, kUntil35, {"5001_1", "5101_1"}},
    {5, 35, kUntil60, {"5201_14", "5202_8<>5003_8"}},
    {5, 60, kUntil80, {"5203_19<>5201_19", "5202_15<>5003_15"}},
    {5, 80, kUntil100, {"5203_24<>5201_24", "5202_20<>5003_20"}},
    {5, 100, kDone, {"5203_25<>5201_25", "5202_25<>5003_25"}},
    {7, 0, kUntil20, {"70001_7"}},
    {7, 20, kUntil35, {"70002_1", "7201_1"}},
    {7, 35, kUntil60, {"70001_14", "70003_8<>7101_8"}},
    {7, 60, kUntil80, {"70004_19<>70001_19", "70003_15<>7101_15"}},
    {7, 80, kUntil100, {"70004_24<>70001_24", "70003_20<>7101_20"}},
    {7, 100, kDone, {"70004_25<>70001_25", "70003_25<>7101_25"}},
};
static_assert(Table::isSorted(kRows, [](const SkillLevelUpRow& row) { return std::pair(row.job, row.level); }));

}  // namespace

namespace SkillLevelUpConf {

// Counts through the whole table, not within a class: 7 is the first row of class 2, and a row
// inserted earlier shifts it.
const SkillLevelUpRow* getInfo(int number) { return Table::numbered(kRows, number); }

std::vector<const SkillLevelUpRow*> getInfoByJob(int jobClass) {
    auto rows = Table::select(kRows, [&](const SkillLevelUpRow& row) { return row.job == jobClass; });
    std::ranges::reverse(rows);
    return rows;
}

// Role level 40 in class 1 passes over the rows for 100, 80 and 60 and gets the one for 35. A
// class without rows, such as 6, gives null.
const SkillLevelUpRow* getInfoByJobLevel(int jobClass, int roleLevel) {
    for (const SkillLevelUpRow* row : getInfoByJob(jobClass)) {
        if (row->level <= roleLevel) return row;
    }
    return nullptr;
}

}  // namespace SkillLevelUpConf

}  // namespace vuro
