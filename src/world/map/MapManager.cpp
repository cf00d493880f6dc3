#include "world/map/MapManager.h"

#include <utility>

#include "base/Log.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/KMTimer.h"
#include "core/state/Observer.h"
#include "engine/Director.h"
#include "engine/render/Display.h"
#include "engine/render/Renderer.h"
#include "engine/sprite/Sprite.h"
#include "engine/world/SceneManager.h"
#include "model/tasks/AutoTask.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "ui/scene/GameScene.h"
#include "ui/scene/LoadingLayer.h"
#include "world/Memory.h"
#include "world/click/GuidedWalk.h"
#include "world/house/HouseManager.h"
#include "world/map/Arrival.h"
#include "world/map/Doors.h"
#include "world/map/MapDecorations.h"
#include "world/map/MapInfo.h"
#include "world/map/MapLook.h"
#include "world/map/MapMusic.h"
#include "world/map/MazeTiles.h"
#include "world/map/extras/MapExtras.h"
#include "world/registry/ObjectQueue.h"
#include "world/tasks/Patrol.h"
#include "world/tasks/TaskNpcs.h"
#include "world/walk/OwnWalk.h"

namespace vuro::MapManager {

namespace {

constexpr char kLoadTimer[] = "MapManager_loadMap", kValidTimer[] = "MapManager_SetMapValid";
constexpr double kValidSeconds = 0.15, kFadeSeconds = 1.5, kUnsteadySeconds = 2;
constexpr int kCoverOrder = 1'000'000;
constexpr float kCoverDepth = 3'500'000;

constexpr const char* kKeptPackages[] = {"resdata/shadow.pg2", "resdata/effect/10025.pg2", "resdata/effect/10019.pg2",
                                         "resdata/effect/10037.pg2"};

bool mSwitchToMapCheck = false;  // there is something to take a picture of
bool standing = false;           // the scene shows mMapId, loaded to the end

const MapRow* findRow(int mapId) {
    const MapRow* const row = MapInfoConf::getMapInfoDataById(mapId);
    if (row && !row->mapkey.empty()) return row;
    cclogex("mapConf == nil,id=", mapId);
    return nullptr;
}

void tellOfFailure() { tell("地图加载失败，请更新游戏后重试"); }

void holdFrames(bool held) { TGameSocket::getInstance().lockRecvData = held; }

void keepIndexAsPrevious() {
    if (mapInfo && mapInfo->index) mPrevMapIndex = *mapInfo->index;
}

// Of the map layer alone: what lies above it goes on drawing itself.
void coverWithPicture() {
    if (!Director::display() || !Director::display()->renderer().draws()) return;
    Renderer& renderer = Director::display()->renderer();
    Node& layer = sceneLayer(Layer::MapMgrLayer);
    const Size window = Director::windowSize();
    const TexturePtr picture = renderer.renderToTexture(window, [&] {
        renderer.fillRect(Rect({}, window), {}, kBlack);
        layer.visit(renderer, {}, kWhite);
    });
    if (!picture) return;
    removeSwitchMapMask();
    Sprite* const cover = layer.add(make<Sprite>(SpriteFrame(picture)), kCoverOrder, mSwitchMapMaskTag);
    cover->setAnchor({});
    cover->setScale(window.height / picture->size().height);
    cover->setDepth(kCoverDepth);
}

void fadeCover() {
    if (Node* const cover = sceneLayer(Layer::MapMgrLayer).child(mSwitchMapMaskTag))
        cover->runAction(act::sequence({act::fadeOut(kFadeSeconds), act::delay(0.1), act::removeSelf()}));
}

// What begins every entry, also that onto the map which is still shown.
void turnTo(const MapRow& row) {
    ++loadMapValue;
    KMTimer::killTimer(kValidTimer);
    autoTask().setMoveTimeout();
    autoTask().noteDeparture();
    restartFrameWindow(kUnsteadySeconds);
    updateMapRenderer(row.colorType, row.colorInfo);
    HouseManager::getInstance().SetFloor(0);
    HouseManager::getInstance().SetMoveFlag(false);
    UIManager::closeUI("HouseJiaJuMove");
    SetHouseBtn(row.id);
    initPlayerLight();
    leftMap();
}

bool loadFile(const MapRow& row, const EnterMapRecord& record) {
    SceneManager& scene = SceneManager::getInstance();
    const std::string path = localMapPath.empty() ? row.path() : localMapPath;
    releaseMapInfo();
    if (record.mg == 1) {
        if (!scene.loadFitMap(path, record.x, record.y, record.mgwidth, record.mgheight)) return false;
        loadFixMapTile();
    } else if (!scene.loadMap(path, record.x, record.y)) {
        return false;
    }
    loadMapInfo(path, record.x, record.y);
    resetCacheInfo();
    return true;
}

void buildOwnObjects(int mapId, bool maze) {
    MapCheckHouseNpc(mapId);
    MapCheckHouseWall(mapId);
    MapCheckKuaFu(mapId);
    MapCheckXingShenMoBai(mapId);
    if (!maze) processMapTeleports(mapId);
}

void showOnPlate(const MapRow& row, const EnterMapRecord& record) {
    setCurrMapName(record.name.value_or(std::string(row.name)));
    setCurrMapPos(record.x, record.y);
    setCurrMapId(row.id);
}

void countAsOrdinary() {
    if (mapInfo) mapInfo->typeinfo = 0;
    events().countedAsOrdinary();
}

void becomeValid() {
    mMapValid = true;
    if (!bGMCamera) ObjectMng::playerTouchMove = true;
    MapWaitPicture::hide();
    afterLoadMapCall();
    cacheRemoveUnusedTextures();  // only now have the old map's nodes let go of theirs
}

// The map stands: the player takes his place on it, and everyone hears of it.
void arrive(const MapRow& row, const EnterMapRecord& record) {
    standing = true;
    mLoadingMap = false;
    KMTimer::delayCall(kValidTimer, kValidSeconds, becomeValid);
    fadeCover();
    SceneManager::getInstance().SetViewPos(centerOf({record.x, record.y}));
    ObjectMng::clearShownObjects();
    placeArrivals(record);
    sendClientStat();
    buildOwnObjects(row.id, record.mg == 1);
    playMapBgMusic();
    showOnPlate(row, record);
    MapInfo::setCurrMapData();
    if (const auto staged = std::exchange(g_StageChangeMap_CallBack, nullptr))
        guarded("a cut-scene's map change", staged);
    if (StoryTaskData::patrol) StoryTaskData::endRound();
    countAsOrdinary();
    StoryTaskData::ChangeMapAddNpc();
    mgLoading = false;
    ++loadMapValue;
    events().loaded();
}

void endSwitch() {
    KMTimer::killTimer(kLoadTimer);
    holdFrames(false);
    mLoadingMap = mgLoading = false;
    removeSwitchMapMask();
    MapWaitPicture::hide();
}

void load(const MapRow& row) {
    holdFrames(false);
    const EnterMapRecord record = mapInfo.value_or(EnterMapRecord());
    if (loadFile(row, record)) return arrive(row, record);
    endSwitch();
    tellOfFailure();
}

// A maze's walls come with each entry, so it is always loaded anew.
bool isShown(int mapId, const EnterMapRecord& record) {
    return standing && mapId == mMapId && record.index.value_or(mMapIndex) == mMapIndex && !record.mgbgmapid;
}

}  // namespace

bool onNewMap(EnterMapRecord record) {
    const std::optional<int> mapId = record.mgbgmapid ? record.mgbgmapid : record.id;
    cclogex("onNewMap id:", record.id, " index:", record.index, " file:", mapId, " at ", record.x, ",", record.y);
    const MapRow* const row = mapId ? findRow(*mapId) : nullptr;
    if (mapId && !row) {
        tellOfFailure();
        return false;
    }
    // Before the record is taken: the reconnect may run the relogin reset, which would forget it.
    const bool stays = row && checkReconnectEnterMap && checkReconnectEnterMap(isShown(row->id, record));
    checkSaveRes();
    keepIndexAsPrevious();
    setMapInfo(record);
    if (stays) {
        bInit = false;
        turnTo(*row);
        arrive(*row, record);
    } else if (row) {
        mgLoading = record.mgbgmapid.has_value();
        switchToMap(row->id);
    }
    return true;
}

void setMapInfo(EnterMapRecord record) {
    ObjectMng::m_selfOid = record.oid;
    MapInfo::setNewMapData(record);
    mapInfo = std::move(record);
}

void checkSaveRes() {
    SceneManager::CheckSaveRes(0);
    for (const char* const path : kKeptPackages) SceneManager::getInstance().setSaveResRef(path);
}

void switchToMap(int mapId) {
    if (std::exchange(mSwitchToMapCheck, true) && !mLoadingMap) coverWithPicture();
    switchToMapProc(mapId);
}

void switchToMapProc(int mapId) {
    const MapRow* const row = findRow(mapId);
    if (!row) return removeSwitchMapMask();
    if (!bInit) MapWaitPicture::show();
    mLoadingMap = true;
    standing = mMapValid = false;
    SceneManager::getInstance().m_bTouchMoveObject = ObjectMng::playerTouchMove = false;
    turnTo(*row);
    stopDelayedLoads();
    mMapId = mapId;
    mMapIndex = mapInfo ? mapInfo->index.value_or(0) : 0;
    mMapName = row->name;
    mMapType = row->type;
    holdFrames(true);
    KMTimer::delayCall(kLoadTimer, KMTimer::kEveryFrame, [row] { load(*row); });
    ObjectMng::runCmdList();
    ObjectMng::resetCmd();
}

void leftMap() {
    SceneManager::getInstance().SetControlObject(0);
    SceneManager::getInstance().SetBindViewObject(0);
    if (BaseObject* const me = ObjectMng::getSelfObject()) {
        me->StopMove();
        me->setPathMaxDeep(0);
    }
    ObjectMng::forgetLastWalk();
    clearCurMapAnimate();
}

void removeSwitchMapMask() { sceneLayer(Layer::MapMgrLayer).removeChild(mSwitchMapMaskTag); }

void sendClientStat() { std::exchange(bInit, true) ? NetSend(C2S_CHANGEMAP_OK) : SendStateInfo(1); }

void SendStateInfo(int stage) { NetSend(C2S_CLIENT_STAT, Value::table({{"type", stage}})); }

void showScene() {
    SceneManager& scene = SceneManager::getInstance();
    if (!scene.parent()) sceneLayer(Layer::MapMgrLayer).add(scene.shared_from_this());
}

void reset() {
    endSwitch();
    KMTimer::killTimer(kValidTimer);
    keepIndexAsPrevious();
    mapInfo.reset();
    bInit = mMapValid = false;
    g_StageChangeMap_CallBack = nullptr;
}

}  // namespace vuro::MapManager
