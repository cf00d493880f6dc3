/*
 * Turns network messages and script calls into changes to objects on the map. registerObjectFrames
 * binds each message name to a handler; those that change one object look it up by id through
 * objectOf and leave the world alone when it isn't there. Fields missing from a message mostly
 * keep their old values. Two things outlive a single message: the id of the player last inspected
 * and the timer that holds maze blocks back until the map has loaded.
 */
#include "world/registry/ObjectFrames.h"

#include "core/Features.h"
#include "core/KMTimer.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"
#include "network/KeyChange.h"
#include "network/NetSend.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"
#include "world/map/MapManager.h"
#include "world/map/MazeTiles.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectQueue.h"
#include "world/registry/Outfit.h"
#include "world/walk/ServerWalks.h"

namespace vuro {

namespace {

using UIManager::callExistUIFunction;
using UIManager::callUIFunction;

constexpr std::string_view kMazeBlockTimer = "MapManager_SetMapBlock";
constexpr double kMazeWaitSeconds = 0.15;
constexpr int kMostMazeWaits = 99;

BaseObject* objectOf(const Value& oid) { return ObjectMng::getRealIdObject(oid.toInt64()); }

// The dye also chooses the cut: dyeStage gives the variant, and the variant gives the clothes
// part. A rider's part isn't touched, but mDress is updated all the same. The part is set before
// the dye so that the colour falls on the new clothes.
void changeClothes(BaseObject& object, int64_t dye) {
    object.cc = dye;
    object.pmClothes = dyeStage(dye);
    object.mDress = Outfit::partId(GetHairDressByBody(object.mRealBodyId, object.pmClothes).clothes);
    if (object.mountId == 0) object.SetBodyPartId(OBJECTBODY_CLOTHES, object.mDress);
    Outfit::dye(object, object.mRealBodyId, OBJECTBODY_CLOTHES, dye);
    NetSendScript("L_C2S_M_13_1");
}

// A partial update, unlike arm: wq, hc, cc and ck keep their values when the message lacks them.
// The weapon is fitted anew each time, and sc is overwritten even when absent. wq must be stored
// before holdWeapon, which finds the glow by it.
void changeFeature(const NetMessage& message) {
    BaseObject* const object = objectOf(message.msg["oid"]);
    const auto look = FeatureRecord::read(message.msg["feature"]);
    if (!object || !look) return;
    ObjectRiding& riding = object->riding();

    object->wq = look->wq.value_or(object->wq);
    Outfit::holdWeapon(*object, GetEquipWeaponShape(object->mRealBodyId, look->weapon));
    if (look->hc) {
        object->hc = *look->hc;
        Outfit::dye(*object, object->mRealBodyId, OBJECTBODY_HAIR, object->hc);
    }
    if (look->cc) changeClothes(*object, *look->cc);
    object->sc = look->sc;
    if (look->ck) {
        object->ck = *look->ck;
        riding.SetCloak(object->ck);
    }
    // changeClothes leaves a rider's clothes part alone, so the same mount is set again once the
    // new look is in place.
    if (object->mountId > 0) riding.SetMount(object->mountId);
    riding.ChangeShape();

    if (object == ObjectMng::getSelfObject()) OwnPlayer::getInstance().lookChanged();
}

// Makes no object; it only updates one that is already here. A team_leader other than 1 takes the
// mark away, while a missing one leaves it. The wing window is told even when the object isn't on
// the map, but not for an id of 0 or less.
void s2c_add_object(const Value& record) {
    if (record["oid"].toInt64() <= 0) return;
    if (BaseObject* const object = objectOf(record["oid"])) {
        if (record.has("team_leader")) Outfit::showLeaderMark(*object, record["team_leader"].toInt() == 1);
        if (const auto mount = record["mount"].maybeInt()) Outfit::ride(*object, *mount);
        if (const auto wing = record["si"].maybeInt()) object->riding().SetWing(*wing);
    }
    callExistUIFunction("WingUI", "setIsWingId", record);
}

void s2c_team_leader_ref(const Value& record) {
    BaseObject* const object = objectOf(record["oid"]);
    // A missing flag reads as -1 and is ignored below, so it can't be mistaken for 0, which
    // removes the mark.
    const int flag = record["is_leader"].toInt(-1);
    if (object && (flag == 0 || flag == 1)) Outfit::showLeaderMark(*object, flag == 1);
}

void s2c_mount_update_ref(const Value& record) {
    BaseObject* const object = objectOf(record["oid"]);
    if (!object) return;
    if (const auto mount = record["mount"].maybeInt()) Outfit::ride(*object, *mount);
    object->riding().ChangeShape();
}

// Any fly value but 1 ends the flight. The speed is worked out again after the change, not before,
// so that it can take the new state into account.
void s2c_mount_fly_ref(const Value& record) {
    BaseObject* const object = objectOf(record["oid"]);
    if (!object || !object->body3D()) return;
    object->riding().setObjectFly(record["fly"].toInt() == 1, true);
    object->riding().updateSpeed();
}

void s2c_wing_update_ref(const Value& record) {
    BaseObject* const object = objectOf(record["oid"]);
    if (!object) return;
    if (const auto wing = record["si"].maybeInt()) object->riding().SetWing(*wing);
    object->riding().ChangeShape();
    callExistUIFunction("WingUI", "setIsWingId", record);
}

void S40(const Value& record) {
    if (BaseObject* const object = objectOf(record["0"])) object->decorations().setTitleInfo(TitleRecord::read(record));
}

// A speed of 0 or less is dropped, and the object keeps its last one.
void On_S2C_SPEED(const NetMessage& message) {
    BaseObject* const object = objectOf(message.msg["oid"]);
    const int percent = message.msg["speed"].toInt();
    if (object && percent > 0) Outfit::setSpeed(*object, percent);
}

// Replaces the four values together without asking which are present, so the message must carry
// the whole shape.
void On_S2C_OBJECT_BASE_SHAPE(const NetMessage& message) {
    const Value& record = message.msg;
    BaseObject* const object = objectOf(record["bs_oid"]);
    if (!object) return;
    BaseShape& shape = object->component<BaseShape>();
    shape.m_strName = record["bs_show_name"].toText();
    shape.m_strTitle = record["bs_title_name"].toText();
    shape.mTitleId = record["bs_title_id"].toInt();
    shape.m_ulTitleColor = record["bs_title_color"].toInt64();
}

void updateObjAbility(const NetMessage& message) {
    if (!message.msg.has("oid")) return;
    ObjectManager::updateObjAbility(message.msg);
    ObjInfoData::getInstance().addObjInfo(message.msg);
}

void updateFightStat(const NetMessage& message) {
    if (message.msg.isNothing()) return cclog("updateFightStat data is nil ~~~!");
    // The names stand for the message's numbered fields in order, so swapping them would swap
    // state and id.
    ObjectManager::updateFightStat(NetKeyChange(numberedKeys({"fightStat", "oid"}), message.msg));
}

void setBlocksWhenLoaded(const Value& blocks, int waits) {
    if (MapManager::mgLoading && waits < kMostMazeWaits) {
        KMTimer::delayCall(kMazeBlockTimer, kMazeWaitSeconds, [=] { setBlocksWhenLoaded(blocks, waits + 1); });
        return;
    }
    // If newer blocks arrive once the map is ready, this drops the older ones still waiting, which
    // would otherwise overwrite them.
    KMTimer::killTimer(kMazeBlockTimer);
    MapManager::setMapBlockData(blocks.toText());
}

void delSceneObject(const NetMessage& message) {
    if (message.msg.isNothing()) return cclog("ObjectMng:delSceneObject data is nill !");
    ObjectMng::delSceneObjectInTurn(NetKeyChange(numberedKeys({"oid"}), message.msg)["oid"].toInt64());
}

// Fits a function that takes only the payload to the form a frame needs. The handler is a template
// argument, so each use is a plain function with nothing to store.
template <auto Handler>
void withPayload(const NetMessage& message) {
    Handler(message.msg);
}

// Keeps its id after the window is closed, which is why isInspected also asks whether the window
// is showing.
int64_t detailedOid = 0;

}  // namespace

bool isInspected(int64_t oid) { return detailedOid == oid && uisys::winUI::isShowUI("TargetInfo"); }

// Stores the id and hands over the details before the window is shown, so it opens with the right
// player.
void updateOtherPlayerInfo(const Value& details) {
    detailedOid = details["oid"].toInt64();
    callUIFunction("TargetInfo", "setData", details);
    UIManager::showUI("TargetInfo");
}

void registerObjectFrames(Features& features) {
    features.frame("addSceneObject",
                   [](const NetMessage& message) { ObjectMng::addSceneObject(ObjectRecord::read(message.msg)); });
    features.frame("addAllObject", withPayload<ObjectMng::addAllObject>);
    features.frame("delSceneObject", delSceneObject);
    features.frame("delAllObject", withPayload<ObjectMng::delAllObject>);
    features.frame("On_S2C_DEL_ALL_OBJECT", [](const NetMessage&) { ObjectMng::On_S2C_DEL_ALL_OBJECT(); });
    features.frame("On_S2C_DEL_ALL_OBJECT_NONPC", [](const NetMessage&) { ObjectMng::On_S2C_DEL_ALL_OBJECT(true); });
    features.frame("sceneObjectWalkTo", withPayload<ObjectMng::sceneObjectWalkTo>);
    features.frame("resetObjectPos", withPayload<ObjectMng::resetObjectPos>);
    features.frame("updateObjAbility", updateObjAbility);
    features.frame("updateFightStat", updateFightStat);
    features.frame("changeFeature", changeFeature);
    features.frame("On_S2C_SPEED", On_S2C_SPEED);
    features.frame("On_S2C_OBJECT_BASE_SHAPE", On_S2C_OBJECT_BASE_SHAPE);
    features.frame("s2cMapBlockData", [](const NetMessage& message) { setBlocksWhenLoaded(message.msg, 0); });
    features.frame("updateOtherPlayerInfo", withPayload<updateOtherPlayerInfo>);
    features.script("s2c_add_object", s2c_add_object);
    features.script("s2c_team_leader_ref", s2c_team_leader_ref);
    features.script("s2c_mount_update_ref", s2c_mount_update_ref);
    features.script("s2c_mount_fly_ref", s2c_mount_fly_ref);
    features.script("s2c_wing_update_ref", s2c_wing_update_ref);
    features.script("S40", S40);
    // Without this, blocks still waiting for the old map could be set on the one loaded after the
    // reset.
    features.reset(ResetStage::World, [] { KMTimer::killTimer(kMazeBlockTimer); });
}

}  // namespace vuro
