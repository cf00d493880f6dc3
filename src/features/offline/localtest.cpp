/*
 * Runs a map with an avatar from settings alone. localtestMain saves the settings and starts the
 * first switch; switchMap picks the map row, and enter fills in the map's data and registers
 * afterLoadMapCallback. Once the map is loaded, that callback replaces the avatar and places the
 * listed objects and the crowd. Objects are built by createObjectWithBodyInfo, registered by
 * placePlayer and, for the avatar, put in control by takeOver.
 */
#include "features/offline/localtest.h"

#include "config/world/maps/MapInfoConf.h"
#include "core/Settings.h"
#include "engine/world/SceneManager.h"
#include "features/home/Home.h"
#include "features/offline/Crowd.h"
#include "features/offline/viewer/localtestUI.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/MapManager.h"
#include "world/map/extras/MapExtras.h"
#include "world/registry/ObjectMng.h"

namespace vuro::localtest {

namespace {

constexpr int kTestMapStandIn = 1001;  // whose music, colours and doors the test map has
constexpr double kLeastScale = 0.1, kGreatestScale = 1000;

// Empty until localtestMain has run; reloadConfig does nothing before that.
std::optional<Settings> settingsAtStart;

Cell startCell() { return {settings().g_tester_local_mappx, settings().g_tester_local_mappy}; }

// The start cell is meant for the test map: on another it may lie in a house, in a lake or outside.
Cell arrivalCell() {
    // On the test map the cell is used as given. Elsewhere it must lie inside: on a map of 100 by
    // 80, a start at 150, 20 becomes 50, 40, and then the nearest free cell.
    if (!MapManager::localMapPath.empty()) return startCell();
    const BlockGrid& blocks = SceneManager::map().blocks;
    const Cell middle{blocks.width() / 2, blocks.height() / 2};
    const Cell wanted = blocks.contains(startCell()) ? startCell() : middle;
    return blocks.nearestFree(wanted, middle).value_or(wanted);
}

void enter(int mapId, const MapRow& row) {
    MapManager::mapInfo = {.oid = mapId,
                           .x = startCell().x,
                           .y = startCell().y,
                           .id = mapId,
                           .index = mapId,
                           .type = row.type,
                           .name = std::string(row.name)};
    // Path and callback are set before the switch, so that the load finds them. For a map of the
    // table the path is empty here, which is how arrivalCell tells the two apart.
    MapManager::localMapPath = settings().g_tester_local_mappath;
    MapManager::registerAfterLoadMapCall("localtest.afterLoadMapCallback", afterLoadMapCallback);
    MapManager::switchToMap(mapId);
}

// The former avatar is looked up before takeOver changes the own id, and destroyed after control
// and camera have moved on. If no new one can be built, the former stays.
void replaceAvatar(Cell cell) {
    BaseObject* const former = ObjectMng::getSelfObject();
    BaseObject* const avatar = placePlayer(playerBody(), cell);
    if (!avatar) return;
    takeOver(*avatar);
    SceneManager::getInstance().m_bTouchMoveObject = ObjectMng::playerTouchMove = true;
    ObjectMng::destroyObject(former);
}

}  // namespace

void localtestMain() {
    // Saved before the viewer opens, so that later changes can be undone by reloadConfig.
    settingsAtStart = settings();
    Home::show();
    switchMap();
    localtestUI::getInstance().Show();
}

// Restores just these fields; the map and avatar on screen stay until the next switch.
void reloadConfig() {
    if (!settingsAtStart) return;
    Settings& now = settings();
    now.g_tester_local_mappath = settingsAtStart->g_tester_local_mappath;
    now.g_tester_local_mappx = settingsAtStart->g_tester_local_mappx;
    now.g_tester_local_mappy = settingsAtStart->g_tester_local_mappy;
    now.g_tester_playerBody = settingsAtStart->g_tester_playerBody;
    now.g_tester_noblock = settingsAtStart->g_tester_noblock;
    now.g_tester_combinobject = settingsAtStart->g_tester_combinobject;
}

void switchMap(std::optional<int> mapId) {
    if (!settings().g_tester_local_mappath.empty()) {
        // The row must be added before it is looked up, as the result is used at once. A given
        // mapId is ignored while a path is set.
        MapInfoConf::addLocalTestRow();
        enter(kTestMapStandIn, *MapInfoConf::getMapInfoDataById(MapInfoConf::kLocalTestMap));
    } else if (const MapRow* const row = MapInfoConf::getMapInfoDataById(mapId.value_or(0))) {
        enter(row->id, *row);
    }
}

// Old objects are removed before new ones are placed, or they would go too. The former avatar is
// spared, since replaceAvatar still needs it.
void afterLoadMapCallback() {
    const Cell cell = arrivalCell();
    ObjectMng::removeAllObjectNoMe();
    replaceAvatar(cell);
    MapManager::setCurrMapPos(cell.x, cell.y);
    for (const ListedObject& listed : listedObjects()) placePlayer(listed.bodyInfo, listed.cell);
    placeCrowd(crowdSize, cell);
}

Ref<BaseObject> createObjectWithBodyInfo(const BodyInfo& bodyInfo) {
    const int body = bodyInfo.part(OBJECTBODY_BODY);
    if (body <= 0) return nullptr;
    Ref<BaseObject> object = BaseObject::createObject(OBJECT_TYPE_AUTO, body, KMZ_OBJECT_DEFZORDER, ELoadAni_Async);
    if (!object) return nullptr;
    // With g_tester_noblock set, no kind of block hinders the object's path.
    object->m_ucPathBlock = settings().g_tester_noblock ? 0 : BlockGrid::kAnyBlock;
    object->setActionId(EAction_IDLE);
    for (const auto& [slot, id] : bodyInfo.parts) {
        // The body itself was given at creation, so only the slots above it are put on, in
        // ascending order.
        if (slot > OBJECTBODY_BODY) wear(*object, slot, id);
    }
    object->setFaceDir(kFacingDown);
    return object;
}

BaseObject* placePlayer(const BodyInfo& bodyInfo, Cell cell) {
    const Ref<BaseObject> object = createObjectWithBodyInfo(bodyInfo);
    if (!object) return nullptr;
    object->mLightCanEffect = true;
    object->m_iObjType = EObjectType_Player;
    object->SetPos(cell.x, cell.y);
    return ObjectMng::registerObject(object, createOid());
}

// The avatar must be registered already, because control and camera are bound by its id.
void takeOver(BaseObject& avatar) {
    ObjectMng::m_selfOid = avatar.m_ullOid;
    avatar.mRealBodyId = avatar.m_iBodyId;
    avatar.weaponbody = avatar.GetBodyPartId(OBJECTBODY_WEAPON);
    avatar.mountId = avatar.GetBodyPartId(OBJECTBODY_MOUNT);
    avatar.mbSelf = true;
    SceneManager::getInstance().SetControlObject(avatar.m_ullOid);
    SceneManager::getInstance().SetBindViewObject(avatar.m_ullOid);
}

void wear(BaseObject& object, int slot, int id) {
    slot == OBJECTBODY_WING1 ? object.riding().setWingId(id) : object.SetBodyPartId(slot, id);
}

void setPlayerScale(const Value& scale) {
    BaseObject* const avatar = ObjectMng::getSelfObject();
    // Anything but a number becomes 0 and is ignored, as is a factor out of range: 0.05 leaves the
    // scale unchanged instead of raising it to 0.1.
    const double factor = scale.isNumber() ? scale.toNumber() : 0;
    if (avatar && factor >= kLeastScale && factor <= kGreatestScale) avatar->setScale(static_cast<float>(factor));
}

}  // namespace vuro::localtest
