#include "features/treasuremap/TreasureMap.h"

#include "engine/world/SceneManager.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "ui/notice/TipsLayer.h"
#include "world/map/MapManager.h"

namespace vuro::TreasureMap {
namespace {

constexpr int kGreatMap = 5101;
constexpr int kDig = 0, kOffer = 1;
constexpr float kCellPixels = 16;

void follow(int64_t oid, int mode, std::optional<int> taskId = {}) {
    const KMBaseObject* me = SceneManager::getInstance().GetControlObject();
    if (!me || !MapManager::mapInfo) return;
    const std::string site = valueToString(MapManager::mapInfo->id, "_", int(me->position().x / kCellPixels), "_",
                                           int(me->position().y / kCellPixels));
    FuncKey::goTo("map_" + site, valueToString("treasuremap_", oid, "_", mode, "_", site), taskId);
}

}  // namespace

bool isMap(const ItemRow& row) { return row.type == g_ITEM_TYPE_TREASUREMAP || row.id == kGreatMap; }

void useItem(int64_t oid) { follow(oid, kDig); }

void useItemById(int itemId, std::optional<int> taskId) {
    const int64_t oid = BackpackData::getItemOidByIdPos(itemId, g_ITEM_POSITION_POCKET);
    oid != 0 ? follow(oid, kOffer, taskId) : TipsLayer::Instance().showNoticeMsg("背包里没有藏宝图");
}

void nextTreasureMap() {
    const ItemList maps = BackpackData::getItemListByItemType(g_ITEM_TYPE_TREASUREMAP);
    if (!maps.empty()) follow(maps.front().oid, kOffer);
}

}  // namespace vuro::TreasureMap
