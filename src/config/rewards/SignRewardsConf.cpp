/*
 * Computes a table of 365 sign-in rewards at compile time and serves it whole, by month, or by
 * month and sign-in. A reward depends only on the number of the sign-in, so the same number earns
 * the same in each month that reaches it.
 */
#include "config/rewards/SignRewardsConf.h"

#include "config/ItemAmount.h"
#include "config/Table.h"

namespace vuro::SignRewardsConf {
namespace {

constexpr int kDays[] = {31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};

// Rewards run in cycles of five sign-ins.
constexpr ItemAmount rewardOf(int day) {
    constexpr int kSilver[] = {50000, 100000, 100000, 150000, 150000, 200000, 200000};
    constexpr ItemAmount kMaterials[] = {{602, 2}, {603, 2}, {601, 2}, {600, 2}, {602, 3}, {603, 3}};
    // Sign-in 27 is in cycle 5 with remainder 2 and takes the last of kMaterials; sign-in 31 is in
    // cycle 6 and takes the last of kSilver.
    const int cycle = (day - 1) / 5;
    switch (day % 5) {
        case 1: return {10000, kSilver[cycle]};
        case 2: return kMaterials[cycle];
        case 3: return {6011, 1};
        case 4: return {18008, 1};
        default: return {103, cycle + 1};
    }
}

constexpr auto kRows = Table::make<365>([](int dayOfYear) {
    int month = 1, day = dayOfYear + 1;
    while (day > kDays[month - 1]) day -= kDays[month++ - 1];
    return Row{month, day, rewardOf(day).id, rewardOf(day).count};
});

}  // namespace

std::span<const Row> data() { return kRows; }

std::span<const Row> getMonthData(int month) { return Table::findAll(kRows, month, &Row::mon); }

const Row* getDataById(int month, int day) { return Table::numbered(getMonthData(month), day); }

}  // namespace vuro::SignRewardsConf
