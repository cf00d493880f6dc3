/*
 * Turns the player's item actions into requests to the server and drives the run that breaks down
 * equipment piece by piece. The run's state is the two variables below: aotoResolveEquip sets them
 * and sends the first request, resolveAnswered has resolveNext send the next one, and
 * stopResolving resets both. An answer must be passed to resolveAnswered for the run to go on, and
 * the bag must be updated before that, because the next piece is chosen from what it then holds.
 */
#include "model/items/ItemRequests.h"

#include "config/items/ItemsConf.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro::ItemRequests {
namespace {

constexpr int kWear = 1, kRaiseStar = 1;
// Doubles as the mark that no run is going on, so it can't be used as a quality to break down.
constexpr int kNoQuality = -1;

int selAotoResolveEquipQuality = kNoQuality;
BackpackData::Category selAotoResolveEquipType = BackpackData::zbType;

void resolve(int64_t oid) { NetSend(C2S_EQUIP_DECOMPOSE, Value::table({{"oid", oid}})); }

BackpackData::Category categoryOf(const ItemRecord& piece) {
    return piece.type == g_ITEM_TYPE_PET_EQUIP ? BackpackData::zhsType : BackpackData::zbType;
}

// Cloaks and the other goods of a category can't be broken down, and a piece with stars only by itself.
ItemList resolvable(BackpackData::Category category, int quality) {
    // For categories other than qbType, only records with a row get through, which the dereference
    // below needs.
    ItemList pieces = BackpackData::getItemListByCategory(category);
    std::erase_if(pieces, [quality](const ItemRecord& piece) {
        return piece.quality != quality || piece.esra > 0 || ItemsConf::getItemsDataByItemId(piece.id)->resolve != 1;
    });
    return pieces;
}

// Searches the bag again at each step instead of keeping a list, so pieces gained or used up
// meanwhile are taken into account. The first by cell goes next. After a single breakdown no
// quality is set, and this merely resets the state.
void resolveNext() {
    if (selAotoResolveEquipQuality == kNoQuality) return stopResolving();
    const ItemList left = resolvable(selAotoResolveEquipType, selAotoResolveEquipQuality);
    left.empty() ? stopResolving() : resolve(left.front().oid);
}

}  // namespace

void itemPut(int fromPos, int toPos, int64_t oid, std::optional<int> toPage) {
    NetSend(C2S_ITEM_PUT,
            Value::table({{"from_pos", fromPos}, {"to_pos", toPos}, {"item_oid", oid}, {"to_sub_pos", toPage}}));
}

void itemClearUp(int pos, std::optional<int> page) {
    NetSend(C2S_ITEM_CLEARUP, Value::table({{"pos", pos}, {"sub_pos", page}}));
}

void itemGetBack() { NetSend(C2S_ITEM_GET_BACK); }

void extendKnapsack(int pos, int openCells) {
    NetSend(C2S_EXTEND_KNAPSACK, Value::table({{"pos", pos}, {"count", openCells}}));
}

void use(int64_t oid, int count) {
    NetSend(C2S_ITEM_USE, Value::table({{"oid", oid}, {"count", count}}), kEachTapCounts);
}

void sell(int64_t oid, int count) { NetSend(C2S_ITEM_SELL, Value::table({{"oid", oid}, {"count", count}})); }

void wear(const ItemRecord& record) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
    // The record's own type serves when the item has no row.
    switch (row ? row->type : record.type) {
        case g_ITEM_TYPE_SHIPIN:
            return NetSendScript("L_C2S_M_29", Value::table({{"oid", record.oid}, {"code", kWear}}));
        case g_ITEM_TYPE_CLOAK:
            return NetSendScript("L_C2S_M_58", Value::table({{"code", kWear}, {"cloak_oid", record.oid}}));
        default: return itemPut(record.pos, g_ITEM_POSITION_WILD, record.oid);
    }
}

void wearOnPet(int64_t equipOid, int64_t petOid) {
    NetSendScript("L_C2S_M_55", Value::table({{"code", kWear}, {"pet_oid", petOid}, {"equip_oid", equipOid}}));
}

void takeOff(const ItemRecord& record) { itemPut(record.pos, g_ITEM_POSITION_POCKET, record.oid); }

void raiseStar(int64_t equipOid) {
    NetSendScript("c2s_equip_star", Value::table({{"oid", equipOid}, {"op", kRaiseStar}}));
}

// Sends nothing when the item isn't held. Of several stacks in one place, a bound one is used
// first.
void OpenShouChongStar() {
    if (const int64_t oid = BackpackData::getItemOidById(kFirstRechargeStar)) use(oid);
}

void aotoResolveEquip(std::optional<int> quality, int64_t oid) {
    // Ends an earlier run before anything is checked, so a call that is then refused leaves none
    // going.
    stopResolving();
    const ItemRecord* first = BackpackData::getItemDataByOid(oid);
    // An oid that is no longer held must not fall through, or the call would start a run over
    // equipment in general.
    if (quality == kNoQuality || (oid != 0 && !first)) return;
    selAotoResolveEquipQuality = quality.value_or(kNoQuality);
    // Without a piece to begin with, the category stays at the default that stopResolving has set.
    if (!first) return resolveNext();
    selAotoResolveEquipType = categoryOf(*first);
    // The named piece skips the filter, so one with stars can be broken down this way. Without a
    // quality, the run ends after it.
    resolve(oid);
}

// Shares the filter with the run, so both go by the same rules; a piece with stars isn't counted.
size_t countResolvableLike(const ItemRecord& piece) { return resolvable(categoryOf(piece), piece.quality).size(); }

void resolveAnswered(bool succeeded) { succeeded ? resolveNext() : stopResolving(); }

bool isResolving() { return selAotoResolveEquipQuality != kNoQuality; }

void stopResolving() {
    selAotoResolveEquipQuality = kNoQuality;
    selAotoResolveEquipType = BackpackData::zbType;
}

}  // namespace vuro::ItemRequests
