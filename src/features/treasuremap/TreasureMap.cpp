#include "features/treasuremap/TreasureMap.h"

#include "config/items/ItemUses.h"
#include "engine/world/SceneManager.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/map/MapManager.h"

namespace vuro::TreasureMap {
namespace {

constexpr int kGreatMap = 5101;
constexpr int kDig = 0, kOffer = 1;
constexpr float kCellPixels = 16;

void walkTo(int mapId, int x, int y, int64_t oid, int mode, std::optional<int> taskId = {}) {
    UIManager::closeUI("BackpackUI");  // it would hide the way and the digging
    const std::string site = valueToString(mapId, "_", x, "_", y);
    FuncKey::goTo("map_" + site, valueToString("treasuremap_", oid, "_", mode, "_", site), taskId);
}

void follow(int64_t oid, int mode, std::optional<int> taskId = {}) {
    const KMBaseObject* me = SceneManager::getInstance().GetControlObject();
    if (!me || !MapManager::mapInfo) return;
    const Vec2 cell = me->position() / kCellPixels;
    walkTo(MapManager::mMapId, int(cell.x), int(cell.y), oid, mode, taskId);
}

}  // namespace

bool isMap(const ItemRow& row) { return row.type == g_ITEM_TYPE_TREASUREMAP || isHoardMap(row.id); }

void useItem(int64_t oid) { follow(oid, kDig); }

void useItemById(int itemId, std::optional<int> taskId) {
    const int64_t oid = BackpackData::getItemOidByIdPos(itemId, g_ITEM_POSITION_POCKET);
    oid != 0 ? follow(oid, kOffer, taskId) : TipsLayer::Instance().showNoticeMsg("背包里没有藏宝图");
}

void traceTask(const Value& site) {
    const ItemRecord* item = BackpackData::getItemDataByOid(site["oid"].toInt64());
    const ItemRow* row = item ? ItemsConf::getItemsDataByItemId(item->id) : nullptr;
    const auto mapId = site["mapid"].maybeInt(), x = site["x"].maybeInt(), y = site["y"].maybeInt();
    if (row && isMap(*row) && mapId && x && y) walkTo(*mapId, *x, *y, item->oid, kDig);
}

void exchangeTreasureMap(const Value& offer) {
    const int count = offer["count"].toInt();
    if (count < 1) return;
    TipsLayer::Instance().showWarning(
        valueToString("是否用", count, "张藏宝图兑换1张", ItemsConf::getItemsDataByItemId(kGreatMap)->name, "？"),
        [] { NetSendScript("c2s_WB_exchange"); });
}

void TreasureMapTrap(const Value& trap) {
    UIManager::closeUI("TaskProgress");
    TipsLayer::Instance().showNoticeMsg(trap["text"].isText() ? trap["text"].toText() : "不好，触动了机关！");
}

}  // namespace vuro::TreasureMap
