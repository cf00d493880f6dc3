#include "world/map/MapDecorations.h"

#include <utility>

#include "base/Log.h"
#include "config/world/house/HouseWallConf.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/constants/ObjectKeys.h"
#include "ui/page/HomeSignals.h"
#include "world/house/HouseMObject.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/Doors.h"
#include "world/map/MapManager.h"
#include "world/registry/ClientObjects.h"
#include "world/registry/ServerObjects.h"

namespace vuro::MapManager {

namespace {

using Objects = std::vector<Weak<BaseObject>>;

struct HouseNpc {
    int mapId, body;
};
constexpr HouseNpc kHouseNpcs[] = {{2050, 2101}, {2052, 2102}, {2055, 2103}, {2058, 2104}};
constexpr Vec2 kHouseNpcPlace{0, 1536};

constexpr int kPedestalBody = 2113;
constexpr int kPedestalDeep = KMZ_SHADOW_DEFZORDER - 10000;  // under the statues and their shadows, wherever they stand
constexpr int kOverPedestal = 48;
constexpr Cell kPedestalCell{166, 129};
constexpr Vec2 kChampionPlaces[] = {{2632, 2200}, {2577, 2145}, {2705, 2207}, {2547, 2085}, {2782, 2194}, {2864, 2173}};

constexpr int kWorshipMap = 1001, kWorshipTitle = 16, kTowardsViewer = 2;
constexpr Vec2 kWorshipPlaces[] = {{2100, 930},  {1910, 950},  {2290, 955}, {1750, 1025},
                                   {2450, 1025}, {1860, 1260}, {2350, 1260}};

Objects mMapAnimateList, mMapWallList, mMapKuaFuList, mMapXingShenMoBaiList;
std::map<int64_t, std::string> championServers;  // by object id

bool holds(const Objects& objects, int64_t oid) {
    return std::ranges::any_of(objects, [&](const auto& object) { return object && object->GetOid() == oid; });
}

void destroyAll(Objects& objects) {
    for (const auto& object : std::exchange(objects, {})) {
        if (object && !object->isDestroyed()) ObjectMng::destroyObject(object);
    }
}

BaseObject* createMapObject(int body, Vec2 pixel, Objects& list) {
    BaseObject* object = ObjectMng::createObjectEx(body, KMZ_SHADOW_DEFZORDER);
    if (!object) return nullptr;
    object->m_iObjType = EObjectType_MapAnimation;
    object->m_ulNotifyObjMsg = 0;
    object->SetPixelPos(pixel);
    list.emplace_back(object);
    return object;
}

BaseObject* addStatue(const ObjectRecord& record, Vec2 pixel, Objects& list) {
    BaseObject* statue = ObjectMng::AddMapObject(record);
    if (!statue) return nullptr;
    statue->SetPixelPos(pixel);
    list.emplace_back(statue);
    return statue;
}

// Highest value first; equal ones by their field "1".
std::vector<Value::Entry> ranked(const Value& entries) {
    std::vector<Value::Entry> ranking = entries.entries();
    std::erase_if(ranking, [](const Value::Entry& entry) { return !entry.value.isTable(); });
    std::ranges::stable_sort(ranking, {}, [](const Value::Entry& entry) {
        return std::pair(-entry.value["5"].toNumber(), entry.value["1"].toInt64());
    });
    return ranking;
}

void addPedestal() {
    BaseObject* pedestal = ObjectMng::createHouseObject(kPedestalBody, 0);
    if (!pedestal) return;
    pedestal->m_iObjType = EObjectType_MapAnimation;
    pedestal->SetBaseDeep(kPedestalDeep);
    pedestal->SetPos(kPedestalCell.x, kPedestalCell.y);
    pedestal->DelNotifyObjMsg(EMessageObjectTouchObject);
    mMapKuaFuList.emplace_back(pedestal);
    HouseMObject::of(*pedestal).AddBindBlock();
}

Value worshipRecord(const Value::Entry& ranking) {
    const Value& entry = ranking.value;
    if (entry["8"].isTable()) return entry["8"];
    const int job = std::clamp(ranking.key.toInt(), 0, 1000) * 2 - (entry["6"].toInt() == 1 ? 1 : 0);
    return Value::table({
        {g_OBJ_JOB, job},
        {g_OBJ_BODY, job},
        {g_OBJ_CID, entry["1"]},
        {g_OBJ_NAME, entry["2"]},
        {g_OBJ_TITLE, Value::table({{"1", kWorshipTitle}, {"2", "星神荣耀"}, {"3", 0}, {"4", 0}})},
        {g_OBJ_FEATURE, Value::table({{"w", g_DEFAULT_FEATURE_WEAPON_DATA(job)}})},
    });
}

}  // namespace

void addMapAnimate(int body, Vec2 pixel, int baseDeep, bool noMaskDraw) {
    BaseObject* object = createMapObject(body, pixel, mMapAnimateList);
    if (!object) return;
    object->m_bNoMaskDraw = noMaskDraw;
    object->SetBaseDeep(baseDeep);
}

void clearCurMapAnimate() {
    teleportersArr.clear();
    destroyAll(mMapAnimateList);
    destroyAll(mMapWallList);
    ObjectMng::DelAllTaskNpcs();
    ObjectMng::DelAllFurniture();
}

void MapCheckHouseNpc(int mapId) {
    for (const HouseNpc& npc : kHouseNpcs) {
        if (npc.mapId == mapId) addMapAnimate(npc.body, kHouseNpcPlace, KMZ_SHADOW_DEFZORDER - 5, true);
    }
}

void MapCheckHouseWall(int mapId) {
    destroyAll(mMapWallList);
    const HouseWallRow* row = HouseWallConf::getInfo(mapId);
    if (!row) return;
    for (const WallPiece& piece : row->info) {
        if (BaseObject* marker = createMapObject(piece.body, {piece.x, piece.y}, mMapWallList)) {
            marker->bodyNode().setTint({0, 255, 0});
            marker->setVisible(false);
        }
    }
}

void ShowHouseWall(bool visible) {
    for (const auto& marker : mMapWallList) {
        if (marker) marker->setVisible(visible);
    }
}

bool CheckHouseWallObject(float pixelX, float pixelY) {
    return std::ranges::any_of(mMapWallList, [&](const auto& marker) {
        return marker && marker->IsPointOnObject({pixelX, pixelY}, EClkCheck_SkipRegMsg);
    });
}

void MapCheckKuaFu(int mapId) {
    destroyAll(mMapKuaFuList);
    championServers.clear();
    if (kfData["4"].maybeInt() != mapId || !kfData["3"].isTable()) return;
    addPedestal();
    const auto champions = ranked(kfData["3"]);
    for (size_t rank = 0; rank < std::min(champions.size(), std::size(kChampionPlaces)); ++rank) {
        const Value& champion = champions[rank].value;
        if (!champion["3"].isTable()) continue;
        BaseObject* statue = addStatue(ObjectRecord::read(champion["3"]), kChampionPlaces[rank], mMapKuaFuList);
        if (!statue) continue;
        championServers[statue->m_ullOid] = champion["4"].toText();
        // They sort against passers-by as if they all stood at the pedestal's middle.
        const float behindMiddle = kChampionPlaces[rank].y - centerOf(kPedestalCell).y;
        statue->m_iDeepOffset = static_cast<int>(behindMiddle * statue->m_posZScaleY) + kOverPedestal;
    }
}

void MapCheckXingShenMoBai(int mapId) {
    destroyAll(mMapXingShenMoBaiList);
    if (mapId != kWorshipMap) return;
    for (const Value::Entry& entry : ranked(xsmbData)) {
        const size_t rank = mMapXingShenMoBaiList.size();
        if (rank == std::size(kWorshipPlaces)) break;
        const ObjectRecord record = ObjectRecord::read(worshipRecord(entry));
        BaseObject* statue = addStatue(record, kWorshipPlaces[rank], mMapXingShenMoBaiList);
        if (!statue) continue;
        cclogex("Worship statue ", statue->m_ullOid);
        if (const auto title = TitleRecord::read(record.title)) statue->decorations().setTitleInfo(title);
        statue->setFaceDir(kTowardsViewer);
    }
}

void SetKuaFuData(const Value& record) {
    kfData = record;
    MapCheckKuaFu(mMapId);
}

void SetXingShenMoBaiData(const Value& record) {
    xsmbData = record;
    MapCheckXingShenMoBai(mMapId);
}

bool isChampionStatue(int64_t oid) { return holds(mMapKuaFuList, oid); }

bool isWorshipStatue(int64_t oid) { return holds(mMapXingShenMoBaiList, oid); }

std::string sevName(int64_t statueOid) {
    const auto found = championServers.find(statueOid);
    return found == championServers.end() ? "" : found->second;
}

void SetHouseBtn(int newMapId) {
    const MapRow* left = MapInfoConf::getMapInfoDataById(std::exchange(mMapId, newMapId));
    if (left && left->type == MapRow::kHouse) homeSignals.rowWanted();
}

}  // namespace vuro::MapManager
