/*
 * Defines the chat bubbles and answers three questions about them: which row has an id, which row
 * fits a server type and a player's job, and which bubble an item unlocks and for how long. The
 * answers point into one constant table. Where a bubble has unlock items, they are nine
 * consecutive ids, and the position in that list selects the duration.
 */
#include "config/rewards/ChatQiPaoConf.h"

#include "config/Table.h"

namespace vuro::ChatQiPaoConf {
namespace {

constexpr std::string_view kTextColor = "0x630c00FF";

// A variable template gives each list static storage, which the unlockid spans in kRows need
// because they don't own their elements.
template <int first>
constexpr int kUnlockItems[9] = {first,     first + 1, first + 2, first + 3, first + 4,
                                 first + 5, first + 6, first + 7, first + 8};

constexpr Row kRows[] = {
    {1, 1, 1, 0, 1, 0, "通用", "1", kTextColor, "", "", {}, {}, {}, {}, {}},
    {2,
     2,
     2,
     0,
     2,
     0,
     "特权",
     "2",
     kTextColor,
     "成为月卡年卡用户则可使用该聊天气泡",
     "年月卡专用",
     Offset{-20, -17},
     Offset{10, 13},
     Offset{20, -17},
     Offset{-10, 13},
     {}},
    {4, 4, 10, 0, 3, 0, "莲花气泡", "3", kTextColor, "", "", Offset{-20, -28}, Offset{20, 17}, Offset{20, -28},
     Offset{-20, 17}, kUnlockItems<25000>},
    {5, 5, 11, 0, 4, 0, "粉色气泡", "4", kTextColor, "", "", Offset{-27, -17}, Offset{14, 14}, Offset{27, -17},
     Offset{-14, 14}, kUnlockItems<25100>},
    {6, 6, 12, 0, 5, 0, "比卡气泡", "5", kTextColor, "", "", Offset{-20, -25}, Offset{10, 13}, Offset{20, -25},
     Offset{-10, 13}, kUnlockItems<25200>},
    {7, 7, 13, 0, 6, 0, "青花气泡", "6", kTextColor, "", "", Offset{-35, -10}, Offset{30, 17}, Offset{35, -10},
     Offset{-30, 17}, kUnlockItems<25300>},
};
static_assert(Table::isSorted(kRows));

}  // namespace

std::span<const Row> getDataTb() { return kRows; }

const Row* getDataById(int id) { return Table::find(kRows, id); }

const Row* getDataByTypeJob(int type, int job) {
    // Two jobs share a class: 1 and 2 give 1, 3 and 4 give 2.
    const int jobClass = job / 2 + job % 2;
    const auto found = std::ranges::find_if(
        kRows, [&](const Row& row) { return row.sType == type && (row.job == 0 || row.job == jobClass); });
    return found == std::end(kRows) ? nullptr : found;
}

std::optional<Unlock> unlockOf(int itemId) {
    // Must stay parallel to kUnlockItems: item 25103 is fourth in its list and gives 15 days;
    // 25108 is last and has no day count, so its bubble is for good.
    constexpr std::optional<int> kDays[] = {1, 3, 7, 15, 30, 60, 90, 180, std::nullopt};
    for (const Row& row : kRows) {
        const auto item = std::ranges::find(row.unlockid, itemId);
        if (item != row.unlockid.end()) return Unlock{&row, kDays[item - row.unlockid.begin()]};
    }
    return std::nullopt;
}

}  // namespace vuro::ChatQiPaoConf
