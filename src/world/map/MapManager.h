#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"
#include "core/constants/Activities.h"
#include "engine/map/BlockGrid.h"

namespace vuro {

// Where the server has put the player.
struct EnterMapRecord {
    struct Member {
        int64_t oid = 0;
        std::optional<Cell> cell;
    };

    int64_t oid = 0;  // the own object
    int x = 0, y = 0;
    std::optional<int> id;
    std::optional<int64_t> index;  // the server's number of this instance of the map
    int type = 0;
    std::optional<std::string> name;
    std::vector<Member> member;  // the team that arrives together

    int mg = 0;                     // 1: a maze
    int mgwidth = 0, mgheight = 0;  // pixels
    int mgpasswidth = 0, mgpassheight = 0, mgpasstile = 0, mgmaxdeep = 0;
    std::optional<int> mgbgmapid;  // the map whose file lies under the maze
    int mgexitx = 0, mgexity = 0;

    // From the instance information: the play type, 0 after each load, and 1 for an instance.
    std::optional<int> typeinfo;
    int fuBenType = 0;

    static EnterMapRecord read(const Value& message);  // after its key map
};

// The map that the player stands on, and every change of it: cover the old map, hold the server's frames, load in a
// later frame, place the team, report to the server. Doors, look, music and extras have their own headers beside this.
namespace MapManager {

inline std::optional<EnterMapRecord> mapInfo;
inline bool bInit = false;  // the first map of this connection has been reported

// Of the map loaded last; name and type are those of its row.
inline int mMapId = 0, mMapType = 0;
inline int64_t mMapIndex = 0;
inline std::string mMapName;
inline int64_t mPrevMapIndex = -1;  // of the record before the present one

// Grows when a switch starts and when its load ends: deferred work of one map drops its result when it has changed.
inline int loadMapValue = 0;
inline bool mLoadingMap = false;
inline bool mMapValid = false;         // from shortly after a load until the next switch
inline bool mgLoading = false;         // from a maze's record until its load has ended
inline double mSendChangeMapTime = 0;  // ms, of the last door request

inline std::string localMapPath;  // offline test mode: this file is loaded in place of the row's

// Asked at each enter-map record; `sameMap`: id and index are those of the map that is shown. True keeps that map: its
// own objects are built again, and the manager reports the first stage.
inline std::function<bool(bool sameMap)> checkReconnectEnterMap;

// A cut-scene's; runs once, after the next load.
inline std::function<void()> g_StageChangeMap_CallBack;

// False, with a notice and nothing changed, for a map that the client doesn't know.
bool onNewMap(EnterMapRecord record);
void setMapInfo(EnterMapRecord record);  // also names the own object
void checkSaveRes();

inline constexpr int mSwitchMapMaskTag = 998863;  // the cover, on the map layer

void switchToMap(int mapId);  // behind a picture of the old map
void switchToMapProc(int mapId);
void leftMap();
void removeSwitchMapMask();

void sendClientStat();
void SendStateInfo(int stage);

void showScene();  // puts the tile-map scene on the map layer
// At relogin: forgets the record and gives up a switch that is under way. The loaded map stays, for a reconnect.
void reset();

// What the home screen's map plate shows.
struct Plate {
    std::string name;
    int id = 0;
    Cell place;
};
const Plate& plate();
void setCurrMapName(std::string name);
void setCurrMapId(int mapId);
void setCurrMapPos(int cellX, int cellY);

struct Events {
    Signal<> mapNameChanged;  // or the id
    Signal<> placeChanged;
    Signal<> loaded;             // the map stands, after a load or a reconnect onto it
    Signal<> countedAsOrdinary;  // until the server names its play type
};
Events& events();

}  // namespace MapManager

}  // namespace vuro
