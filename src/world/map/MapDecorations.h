#pragma once

#include <string>

#include "base/Geometry.h"
#include "base/Value.h"

// The objects that the client places on a map itself. Each builder first destroys what it made before.
namespace vuro::MapManager {

void addMapAnimate(int body, Vec2 pixel, int baseDeep, bool noMaskDraw = false);  // can't be touched
void clearCurMapAnimate();  // those, the doors, the wall markers and the task NPCs; statues stay

void MapCheckHouseNpc(int mapId);

// Hidden markers of the places where wall furniture may hang.
void MapCheckHouseWall(int mapId);
void ShowHouseWall(bool visible);
bool CheckHouseWallObject(float pixelX, float pixelY);

// Statues of the cross-server champions and of the worship ranking. The server's records are kept for later maps.
inline Value kfData, xsmbData;
void MapCheckKuaFu(int mapId);
void MapCheckXingShenMoBai(int mapId);
void SetKuaFuData(const Value& record);
void SetXingShenMoBaiData(const Value& record);
bool isChampionStatue(int64_t oid);
bool isWorshipStatue(int64_t oid);
std::string sevName(int64_t statueOid);  // the server of that champion; empty for any other object

void SetHouseBtn(int newMapId);  // sets mMapId; on leaving a house, the home screen's buttons unfold

}  // namespace vuro::MapManager
