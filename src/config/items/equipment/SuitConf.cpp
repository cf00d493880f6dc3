/*
 * Generates the set bonuses for stars and for souls at compile time, then serves both through one
 * template, Suit. A caller turns a reached level into a set level with getNowLevel() and passes
 * that to getInfo(), which matches the level exactly. The public functions only pass their
 * arguments on to kStarSuit or kSoulSuit.
 */
#include "config/items/equipment/SuitConf.h"

#include <algorithm>
#include <iterator>

#include "config/items/RowRules.h"

namespace vuro {
namespace {

constexpr int kMaxLife = 6, kLifeFactor = 5;

// Six jobs, three set levels and five attributes, the attribute changing fastest. i = 37 is job 3,
// level 8, attribute 10 with 70 and 55; i = 35, the life row of the same set, has five times as
// much, 350 and 275.
constexpr auto kStarRows = Table::make<6 * 3 * 5>([](int i) {
    constexpr int kJobs[] = {1, 2, 3, 4, 5, 7}, kAttributes[] = {kMaxLife, 9, 10, 11, 12};
    constexpr std::array<int, 3> kSteps[] = {{5, 50, 25}, {8, 70, 55}, {10, 100, 100}};
    const auto [level, param1, param2] = kSteps[i / 5 % 3];
    const int attribute = kAttributes[i % 5], factor = attribute == kMaxLife ? kLifeFactor : 1;
    return ShengXingSuitRow{kJobs[i / 15], level, attribute, param1 * factor, param2 * factor};
});

struct SoulBlock {
    int job, attribute;
    int percentA, percentB;  // of the usual amounts
};
constexpr SoulBlock kSoulBlocks[] = {{1, 9, 100, 100},  {2, 11, 80, 80},  {3, 9, 100, 100}, {4, 30, 100, 100},
                                     {5, 18, 100, 100}, {7, 6, 500, 100}, {1, 6, 500, 500}, {2, 6, 500, 500},
                                     {4, 6, 100, 100},  {3, 13, 50, 50},  {5, 13, 50, 50},  {7, 13, 50, 50}};

// Ten levels for each block. ArgA grows only on even steps, since step / 2 drops the half: job 2
// at level 50 with attribute 11 gets 120 * 80 / 100 = 96, and 75 * 80 / 100 = 60 as ArgB.
constexpr auto kSoulRows = Table::make<std::size(kSoulBlocks) * 10>([](int i) {
    const SoulBlock& block = kSoulBlocks[i / 10];
    const int step = i % 10 + 1;
    return QiHunSuitRow{block.job, 10 * step, block.attribute, (100 + 10 * (step / 2)) * block.percentA / 100,
                        15 * step * block.percentB / 100};
});

// Reaches job and level through member pointers because the two row types spell those fields
// differently. It scans all rows, as a job's soul rows lie in two separate blocks.
template <class Row>
struct Suit {
    std::span<const Row> rows;
    int Row::*jobOf, Row::*levelOf;

    // Returns copies of every matching row, five for a star set and two for a soul set; a level
    // between sets, such as 9 stars, gives an empty list.
    std::vector<Row> info(int job, int level) const {
        std::vector<Row> found;
        std::ranges::copy_if(rows, std::back_inserter(found),
                             [&](const Row& row) { return row.*jobOf == job && row.*levelOf == level; });
        return found;
    }
    int nowLevel(int job, int level) const {
        int now = 0;
        for (const Row& row : rows) {
            if (row.*jobOf == job && row.*levelOf <= level) now = std::max(now, row.*levelOf);
        }
        return now;
    }
    // Here 0 means nothing found yet, which works because set levels are above 0. For stars, 8
    // leads to 10, and 10 to 0.
    int nextLevel(int job, int level) const {
        int next = 0;
        for (const Row& row : rows) {
            if (row.*jobOf == job && row.*levelOf > level && (next == 0 || row.*levelOf < next)) next = row.*levelOf;
        }
        return next;
    }
};

constexpr Suit<ShengXingSuitRow> kStarSuit{kStarRows, &ShengXingSuitRow::job, &ShengXingSuitRow::level};
constexpr Suit<QiHunSuitRow> kSoulSuit{kSoulRows, &QiHunSuitRow::Job, &QiHunSuitRow::Level};

}  // namespace

std::span<const ShengXingSuitRow> ShengXingSuitConf::data() { return kStarRows; }
std::vector<ShengXingSuitRow> ShengXingSuitConf::getInfo(int job, int level) { return kStarSuit.info(job, level); }
int ShengXingSuitConf::getNowLevel(int job, int level) { return kStarSuit.nowLevel(job, level); }
int ShengXingSuitConf::getNextLevel(int job, int level) { return kStarSuit.nextLevel(job, level); }

std::span<const QiHunSuitRow> QiHunSuitCfgConf::data() { return kSoulRows; }
std::vector<QiHunSuitRow> QiHunSuitCfgConf::getInfo(int job, int level) { return kSoulSuit.info(job, level); }
int QiHunSuitCfgConf::getNowLevel(int job, int level) { return kSoulSuit.nowLevel(job, level); }
int QiHunSuitCfgConf::getNextLevel(int job, int level) { return kSoulSuit.nextLevel(job, level); }

}  // namespace vuro
