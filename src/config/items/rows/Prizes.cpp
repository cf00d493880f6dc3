/*
 * Builds the rows for contest rewards: gift packs and place tokens, some written by hand and two
 * long runs generated from their index. The parts are joined in ascending id order, from 10019 up
 * to 60927, and the joined table is checked as a whole.
 */
#include "config/items/rows/ItemKinds.h"
#include "config/world/RowText.h"

namespace vuro::itemKinds {
namespace {

constexpr int kPackIcon = 60043, kTrophyIcon = 30007;

// The icons of the five qualities follow each other, so quality 1 gets 60043 and quality 5 gets
// 60047.
constexpr ItemRow pack(int id, Text name, int quality) {
    ItemRow row = goods(id, name, quality, g_ITEM_TYPE_XIAO_HAO, "赛事奖励", "在赛场上赢来的礼包。");
    row.icon = kPackIcon + quality - 1;
    return row;
}

// Quality falls with the place but stops at 2, and all places from the third on share one icon.
// Place 1 gives quality 5 and icon 30007; place 8 gives quality 2 and icon 30009.
constexpr ItemRow trophy(int id, Text name, int place) {
    ItemRow row =
        goods(id, name, std::max(6 - place, 2), g_ITEM_TYPE_XIAO_HAO, "赛事奖励", "刻着名次的令牌，是实力的明证。");
    row.icon = kTrophyIcon + std::min(place, 3) - 1;
    return row;
}

constexpr auto kChampionshipNames = Table::make<13>([](int i) { return RowText("", i + 1, "级跨服礼包"); });
// Five tiers of sixteen packs: index 17 is tier 2, number 2.
constexpr auto kBrawlNames =
    Table::make<80>([](int i) { return RowText("大乱斗", 1 + i / 16, "阶礼包·", 1 + i % 16); });

// clang-format off
constexpr std::array kWrittenRows = {
    pack(10019, "首战礼包", 2),
    trophy(30007, "曜穹魁首令", 1), trophy(30008, "曜穹亚魁令", 2), trophy(30009, "曜穹英杰令", 3),
    trophy(32051, "梁山冠军令", 1), trophy(32052, "梁山亚军令", 2), trophy(32053, "梁山季军令", 3),
    trophy(32054, "梁山四强令", 4), trophy(32055, "梁山八强令", 8),
    pack(60043, "青铜每日礼包", 1), pack(60044, "白银每日礼包", 2), pack(60045, "黄金每日礼包", 3),
    pack(60046, "白金每日礼包", 4), pack(60047, "至尊每日礼包", 5),
    pack(60088, "门派首席礼包", 5), pack(60089, "门派五强礼包", 4), pack(60090, "门派十强礼包", 3),
    pack(60097, "门派精英礼包", 2), pack(60098, "门派新秀礼包", 1),
    pack(60104, "青铜段位礼包", 1), pack(60105, "白银段位礼包", 2), pack(60106, "黄金段位礼包", 3),
    pack(60107, "白金段位礼包", 4), pack(60108, "至尊段位礼包", 5),
};
// clang-format on

constexpr auto kRows =
    joined(kWrittenRows, Table::make<13>([](int i) { return pack(60416 + i, kChampionshipNames[i], 1 + i / 3); }),
           Table::make<80>([](int i) { return pack(60663 + i, kBrawlNames[i], 1 + i / 16); }),
           std::array{pack(60927, "三胜礼包", 3)});
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kPrizeRows = kRows;

}  // namespace vuro::itemKinds
