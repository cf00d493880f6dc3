// Raising the stars of equipment, and the bonus for six pieces that all have some.
#include <climits>

#include "base/Random.h"
#include "config/guide/FunOpenTipsConf.h"
#include "config/items/equipment/EquipShengXingConf.h"
#include "config/items/equipment/SuitConf.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Items.h"

namespace vuro::server {
namespace {

constexpr int kRaise = 1;
// addSuitBonus gives nothing for fewer pieces than this, or when the lowest item level among them
// is below 50.
constexpr int kSuitPieces = 6, kSuitLevel = 50;

void onStar(Player& player, const Value& request) {
    const int64_t oid = request["oid"].toInt64();
    const ItemRecord* found = itemOf(player.role, oid);
    if (!found) found = itemOf(player.role, oid, g_ITEM_POSITION_WILD);
    if (!found || found->type != g_ITEM_TYPE_ZHUANG_BEI) return player.notice("找不到这件装备");
    const auto& [level, refusal] = FunOpenTipsConf::kStars;
    if (player.role.level < level) return player.notice(refusal);
    // A copy, since pay and changeItems work on the belongings that the pointer leads into, while
    // the type is still needed at the end.
    const ItemRecord piece = *found;
    // Rows are looked up by the star to be reached: a piece with 3 stars needs the row for 4, and
    // without one it can go no higher.
    const StarUpRow* step = EquipShengXingConf::getDataByType(piece.id, piece.quality, piece.esra + 1);
    if (!step || request["op"].toInt() != kRaise) return player.notice("这件装备无法升星");
    // Paid before the roll, so a failed raise costs the same as a successful one. If the player
    // can't pay, nothing is rolled.
    if (!pay(player, Goods::coin(g_COINS_MONEY, step->stuffMoney) + Goods::item(step->stuffId, step->stuffCnt))) return;
    // With an upRate of 30, a roll of 30 succeeds and 31 fails.
    const bool raised = Random::between(1, 100) <= step->upRate;
    if (raised) {
        changeItems(player, [&](Belongings& own) {
            ItemRecord& now = own.items.at(oid);
            ++now.esra;
            // The mark and the degree are worked out from the record itself, so both must come
            // after the new star is counted.
            now.tr = preciousMark(now);
            now.d2 = double(bonusesOf({now}).degree());
            return "";
        });
    }
    if (raised) player.send(S2C_EQUIP_UPGRADE);
    player.notice(raised ? valueToString("升星成功，当前星级+", step->starLv) : "升星失败，材料已消耗");
    player.script("S204", Value::table({{"3", piece.type}}));
}

// The weakest piece decides: with levels 50, 60, 60, 60, 60, 60 and stars 3, 5, 5, 5, 5, 5 the
// bonus is that of level 50 and 3 stars. Pieces whose id has no item row don't count.
void addSuitBonus(const Role& role, Attributes& sum) {
    int pieces = 0, level = INT_MAX, stars = INT_MAX;
    for (const auto& [oid, item] : role.state<Belongings>().items) {
        const ItemRow* row = item.pos == g_ITEM_POSITION_WILD ? ItemsConf::getItemsDataByItemId(item.id) : nullptr;
        if (!row) continue;
        ++pieces;
        level = std::min(level, row->level);
        stars = std::min(stars, item.esra);
    }
    if (pieces < kSuitPieces || level < kSuitLevel) return;
    // Jobs share suit rows in pairs: 1 and 2 give 1, 3 and 4 give 2.
    const int job = (role.job + 1) / 2;
    for (const ShengXingSuitRow& row : ShengXingSuitConf::getInfo(job, ShengXingSuitConf::getNowLevel(job, stars)))
        sum.add(row.attrIndex, int64_t(row.amount(level)));
}

}  // namespace

void registerStars(Server& server) {
    server.onScript("c2s_equip_star", onStar);
    server.addingBonuses.connect(addSuitBonus);
}

}  // namespace vuro::server
