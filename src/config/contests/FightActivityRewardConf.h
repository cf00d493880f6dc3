/*
 * Keeps the rewards of all lists in one table and finds a row by list and key. Each getter fixes
 * the list and leaves the search to find, which gives null when no row fits. On the row found,
 * reward builds a flat list of numbers from the money, gold and items.
 */
#pragma once

#include <vector>

#include "config/ItemAmount.h"
#include "config/SmallList.h"

// The rewards of the star generals' ranked matches, in five lists.
namespace vuro::FightActivityRewardConf {

inline constexpr int kDaily = 0, kQuarter = 1, kPromotion = 2, kJob = 3, kRankLevel = 4;

struct Row {
    int index, type;
    SmallList<int, 2> id;  // its key in the list, or the first and the last of its keys
    int money, gold;
    SmallList<ItemAmount, 1> items;
    int moneyId = 10000, goldId = 10011;

    // Item id, count, item id, count …; of a promotion, the amount of gold alone.
    std::vector<int> reward() const {
        // A lone amount and not an id with its count, so callers must know the type before they
        // read the result in pairs.
        if (type == kPromotion) return {gold};
        std::vector<int> all;
        // Zero amounts are left out, so no pair has a count of 0. The first rank level gives
        // 10000, 100000, 10011, 100, 60104, 1.
        if (money > 0) all.insert(all.end(), {moneyId, money});
        if (gold > 0) all.insert(all.end(), {goldId, gold});
        for (const ItemAmount& item : items) all.insert(all.end(), {item.id, item.count});
        return all;
    }
};

inline constexpr Row kRows[] = {
    {1, kDaily, {1}, 100000, 0, {{60043, 1}}},
    {2, kDaily, {2}, 200000, 0, {{60044, 1}}},
    {3, kDaily, {3}, 300000, 0, {{60045, 1}}},
    {4, kDaily, {4}, 400000, 0, {{60046, 1}}},
    {5, kDaily, {5}, 500000, 0, {{60047, 1}}},
    {12, kPromotion, {1}, 0, 100},
    {13, kPromotion, {2}, 0, 200},
    {14, kPromotion, {3}, 0, 300},
    {15, kPromotion, {4}, 0, 400},
    {16, kJob, {1, 1}, 0, 0, {{60088, 1}}},
    {17, kJob, {2, 5}, 0, 0, {{60089, 1}}},
    {18, kJob, {6, 10}, 0, 0, {{60090, 1}}},
    {19, kJob, {11, 20}, 0, 0, {{60097, 1}}},
    {20, kJob, {21, 50}, 0, 0, {{60098, 1}}},
    {21, kRankLevel, {1}, 100000, 100, {{60104, 1}}},
    {22, kRankLevel, {2}, 200000, 200, {{60105, 1}}},
    {23, kRankLevel, {3}, 300000, 300, {{60106, 1}}},
    {24, kRankLevel, {4}, 400000, 400, {{60107, 1}}},
    {25, kRankLevel, {5}, 500000, 500, {{60108, 1}}},
};

constexpr const Row* find(int type, int key) {
    for (const Row& row : kRows) {
        // A row with a single key uses it as the upper bound too and so needs an exact match. With
        // two keys both ends count: job key 7 falls in 6 to 10, and 51 in no row. Ranges within a
        // list must not overlap, as the first match wins.
        if (row.type == type && row.id[0] <= key && key <= row.id.entry(2, row.id[0])) return &row;
    }
    return nullptr;
}

constexpr const Row* getDailyDataById(int key) { return find(kDaily, key); }
constexpr const Row* getQuarterDataById(int key) { return find(kQuarter, key); }
constexpr const Row* getPromotionDataById(int key) { return find(kPromotion, key); }
constexpr const Row* getJobDataById(int key) { return find(kJob, key); }
constexpr const Row* getRankLevelDataById(int key) { return find(kRankLevel, key); }

}  // namespace vuro::FightActivityRewardConf
