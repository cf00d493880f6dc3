#include "world/map/Doors.h"

#include "base/Clock.h"
#include "base/Log.h"
#include "config/world/maps/MapTeleportsConf.h"
#include "core/func/Numbers.h"
#include "engine/world/SceneManager.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "world/house/HouseManager.h"
#include "world/map/MapDecorations.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro::MapManager {

namespace {

constexpr int kMarkerBody = 9000;
constexpr int kDoorReach = 4;  // cells
constexpr int kRequestGapMs = 500;
constexpr int kByDoor = 2;

}  // namespace

void processMapTeleports(int mapId) {
    teleportersArr.clear();
    for (const DoorRow& door : MapTeleportsConf::getTeleportsData(mapId))
        teleportersArr.push_back({door.x, door.y, door.teleportTo, door.px, door.py, door.pDre});
    addMapTeleports();
}

void addMapTeleports() {
    for (const Teleporter& door : teleportersArr) {
        cclogf("Door at %d, %d", door.teleportX, door.teleportY);
        addMapAnimate(kMarkerBody, centerOf({door.teleportX, door.teleportY}), KMZ_SHADOW_DEFZORDER - 4);
    }
}

void CheckDoor(int cellX, int cellY) {
    const auto isReached = [&](const Teleporter& door) {
        return std::abs(int64_t{cellX} - door.teleportX) <= kDoorReach &&
               std::abs(int64_t{cellY} - door.teleportY) <= kDoorReach;
    };
    if (std::ranges::none_of(teleportersArr, isReached)) return;
    ObjectMng::objectStopMove(ObjectMng::getSelfObject());
    if (HouseManager::getInstance().GetFloor() > 0) return NetSendScript("house_jump");
    sendChangeMap();
}

void sendChangeMap() {
    const auto now = static_cast<double>(Clock::monotonicMs());
    if (!mapInfo || (mSendChangeMapTime > 0 && now < mSendChangeMapTime + kRequestGapMs)) return;
    if (mapInfo->mg == 1) {
        NetSendScript("L_C2S_M_1001", Value::table({{"code", kByDoor}}));
    } else {
        NetSend(C2S_CHANGEMAP, Value::table({{"index", mapInfo->index}, {"dir", kByDoor}}));
    }
    mSendChangeMapTime = now;
}

std::optional<Cell> GetRandomPos(Cell around, int range) {
    constexpr int kNearest = 5, kTries = 100;
    const int farthest = std::max(range, kNearest);
    for (int tried = 0; tried < kTries; ++tried) {
        const int dx = Func::mathRandom(kNearest, farthest), dy = Func::mathRandom(kNearest, farthest);
        for (const Cell step : {Cell{dx, dy}, Cell{-dx, dy}, Cell{dx, -dy}, Cell{-dx, -dy}}) {
            const Cell cell{around.x + step.x, around.y + step.y};
            if (!SceneManager::IsBlock(cell.x, cell.y)) return cell;
        }
    }
    return {};
}

}  // namespace vuro::MapManager
