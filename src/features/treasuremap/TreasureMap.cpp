#include "features/treasuremap/TreasureMap.h"

#include "base/Random.h"
#include "config/items/ItemUses.h"
#include "engine/map/PathFinder.h"
#include "engine/world/SceneManager.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/map/MapManager.h"

namespace vuro::TreasureMap {
namespace {

constexpr int kDig = 0, kOffer = 1;
constexpr float kCellPixels = 16;
constexpr int kSiteTries = 12, kSiteDistance = 400;  // pixels
constexpr float kShortestWay = 300, kLongestWay = 700;

void walkTo(int mapId, int x, int y, int64_t oid, int mode, std::optional<int> taskId = {}) {
    UIManager::closeUI("BackpackUI");  // it would hide the way and the digging
    const std::string site = valueToString(mapId, "_", x, "_", y);
    FuncKey::goTo("map_" + site, valueToString("treasuremap_", oid, "_", mode, "_", site), taskId);
}

const KMBaseObject* digger() { return MapManager::mapInfo ? SceneManager::getInstance().GetControlObject() : nullptr; }

void walkTo(Vec2 pixel, int64_t oid, int mode, std::optional<int> taskId = {}) {
    const Vec2 cell = pixel / kCellPixels;
    walkTo(MapManager::mMapId, int(cell.x), int(cell.y), oid, mode, taskId);
}

// A few steps away, or where he stands if there is no room.
Vec2 siteNear(Vec2 start) {
    const auto away = [] { return static_cast<float>(Random::between(-kSiteDistance, kSiteDistance)); };
    for (int i = 0; i < kSiteTries; ++i) {
        const Path way = findPath(SceneManager::map().blocks, start, {start.x + away(), start.y + away()});
        const float length = pathLength(start, way);
        if (length >= kShortestWay && length <= kLongestWay) return way.back();
    }
    return start;
}

}  // namespace

bool isMap(const ItemRow& row) { return row.type == g_ITEM_TYPE_TREASUREMAP || isHoardMap(row.id); }

void useItem(int64_t oid) {
    const ItemRecord* map = BackpackData::getItemDataByOid(oid);
    const KMBaseObject* me = digger();
    if (map && me) walkTo(isHoardMap(map->id) ? me->position() : siteNear(me->position()), oid, kDig);
}

void useItemById(int itemId, std::optional<int> taskId) {
    const int64_t oid = BackpackData::getItemOidByIdPos(itemId, g_ITEM_POSITION_POCKET);
    if (oid == 0) return tell("背包里没有藏宝图");
    if (const KMBaseObject* me = digger()) walkTo(me->position(), oid, kOffer, taskId);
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
    tell(trap["text"].isText() ? trap["text"].toText() : "不好，触动了机关！");
}

}  // namespace vuro::TreasureMap
