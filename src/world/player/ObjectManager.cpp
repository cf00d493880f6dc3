// The questions; the server's updates are in ObjectUpdates.cpp.

#include "world/player/ObjectManager.h"

#include <algorithm>

#include "core/constants/Player.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectEffects.h"
#include "world/registry/ObjectMng.h"

namespace vuro::ObjectManager {

namespace {

constexpr int kUnknownSex = 5;
constexpr int kRoleBodyBase = 1'000'000;

const MeInfo& me() { return OwnPlayer::getInstance().mMeInfo; }

// Reads one member of the own object through a pointer to member. Without an own object it returns
// a value-initialised copy, so numbers come out as 0 and strings empty, and the getters below need
// no null check of their own.
template <class Field>
Field ofSelf(Field BaseObject::*field) {
    const BaseObject* const self = getSelfObject();
    return self ? self->*field : Field();
}

// Null counts as no type at all, so the type questions below accept a null object and answer
// false.
bool isOfType(const BaseObject* object, int type) { return object && object->mObjType == type; }

}  // namespace

BaseObject* getSelfObject() { return ObjectMng::getSelfObject(); }
BaseObject* getObject(int64_t oid) { return ObjectMng::getRealIdObject(oid); }
BaseObject* getObjectByCharId(int64_t charId) { return ObjectMng::getCharIdObject(charId); }

// Walks through all registered objects. The type is tested before mId, so an object of another
// type with the same number is not taken for the NPC. The first match wins.
BaseObject* getNpc(int npcId) {
    for (const Ref<BaseObject>& object : ObjectMng::allObjects()) {
        if (isNpc(object.get()) && object->mId == npcId) return object.get();
    }
    return nullptr;
}

// The test for a positive oid keeps an unset id from matching: while m_selfOid is still 0, a
// record without an oid would otherwise pass as the own player.
bool checkMe(int64_t oid) { return oid > 0 && oid == ObjectMng::m_selfOid; }
bool checkMeByCharId(int64_t charId) { return charId > 0 && charId == myCharid(); }

// The lambda takes 64-bit numbers, so the difference of two int cells cannot overflow. With range
// 2 and the own object at 10, cell 13 is near (3 - 1 = 2) and cell 14 is not (4 - 1 = 3).
bool isAroundMe(int cellX, int cellY, int range) {
    const BaseObject* const self = getSelfObject();
    const auto isNear = [range](int64_t a, int64_t b) { return std::abs(a - b) - 1 <= range; };
    return self && isNear(cellX, self->GetPosX()) && isNear(cellY, self->GetPosY());
}

// A pet oid other than 0 can only come from an existing own object, which is why getSelfObject()
// is used here without a null check. The field is cleared before the pet is destroyed, so code
// that runs during the destruction already finds no pet.
void removeMyPet() {
    const int64_t pet = getMyPetOid();
    if (pet == 0) return;
    getSelfObject()->mPetOid = 0;
    ObjectMng::destroyObjectByOid(pet);
}

bool isCharacter(const BaseObject* object) { return isPlayer(object) || isMonter(object) || isPet(object); }
bool isPet(const BaseObject* object) { return isOfType(object, OBJECT_SUMMONER); }
bool isPlayer(const BaseObject* object) { return isOfType(object, OBJECT_ACTOR) || isOfType(object, OBJECT_HUMAN); }
bool isMonter(const BaseObject* object) { return isOfType(object, OBJECT_MONSTER); }
bool isNpc(const BaseObject* object) { return isOfType(object, OBJECT_NPC); }

void addObjectEffect(int64_t oid, int effectId) {
    if (BaseObject* const object = getObject(oid)) object->effects().addObjectEffect(effectId);
}

void delObjectEffect(int64_t oid, int effectId) {
    if (BaseObject* const object = getObject(oid)) object->effects().delEffect(effectId);
}

void clearObjectEffect(int64_t oid) {
    if (BaseObject* const object = getObject(oid)) object->effects().clearEffect();
}

void showHeadImg(int64_t oid, std::string_view image) {
    if (BaseObject* const object = getObject(oid)) object->decorations().showHeadImg(image);
}

// The own abilities are kept in the own record and not on the object, so the own oid has to be
// answered from there. isCharacter also turns null away, which makes the access to the object
// valid.
Value getObjectAbility(int64_t oid) {
    const BaseObject* const object = getObject(oid);
    if (!isCharacter(object)) return {};
    return checkMe(oid) ? me().mAbility : object->mAbility;
}

Value getAbilityValueByKey(std::string_view key) { return me().mAbility.has(key) ? me().mAbility[key] : Value(0); }

void buyEnergy() { NetSendScript("buyEnergy", 0); }

int64_t getMyOid() { return std::max<int64_t>(ObjectMng::m_selfOid, 0); }
int64_t myCharid() { return ofSelf(&BaseObject::mCharId); }
int64_t getMyPetOid() { return std::max<int64_t>(ofSelf(&BaseObject::mPetOid), 0); }
std::string myName() { return ofSelf(&BaseObject::mShowName); }
int myLevel() { return ofSelf(&BaseObject::mLevel); }
int myJob() { return std::max(ofSelf(&BaseObject::mJob), 1); }
// Tests the raw job, because myJob() turns a missing one into 1 and would hide that it is unknown.
// Job 3 gives 1, job 4 gives 0, and no job gives kUnknownSex.
int mySex() { return ofSelf(&BaseObject::mJob) > 0 ? myJob() % 2 : kUnknownSex; }
// Jobs come in pairs that differ by sex, and integer division folds each pair into one number: 1
// and 2 give 1, 3 and 4 give 2.
int myJobNoSex() { return (myJob() - 1) / 2 + 1; }
int myHead() { return ofSelf(&BaseObject::hd); }
int myBody() { return ofSelf(&BaseObject::mRealBodyId); }
// Body 1,000,003 becomes 3; a body up to and including 1,000,000 is returned unchanged.
int myOldBody() { return myBody() > kRoleBodyBase ? myBody() - kRoleBodyBase : myBody(); }
int myPMClothes() { return std::max(ofSelf(&BaseObject::pmClothes), 0); }
int myPM() { return std::max(mPm, 0); }

int64_t myMoney() { return me().mMoney; }
// An amount that has not arrived yet reads as 0 here. Code that must tell "unknown" from "none
// left" has to look at the optional itself, as the spending notice does.
int64_t myGold() { return me().mGold.value_or(0); }
int64_t myBindGold() { return me().mBindGold.value_or(0); }
int64_t myGoldCoin() { return me().mGoldCoin; }
int64_t myXYP() { return me().xyp; }
int64_t getSkillPoint() { return me().sp; }
int64_t getTFD() { return me().tfd; }
int64_t myPrPoint() { return me().mPrPoint; }
int64_t myExp() { return me().mExp; }
int64_t mySExp() { return me().mSExp; }
int myVip() { return me().mVip; }
int64_t getMyJbsjf() { return me().mJbs; }
int64_t getMyJdcjf() { return me().mJdc; }
int64_t getMyDegree() { return OwnPlayer::getInstance().getSelfDegree(); }
Value getMyDegreeInfo() { return me().mAbility["dpa"]; }
int myMaxVitality() { return OwnPlayer::getInstance().maxVitality(); }
int64_t myMaxExp() { return OwnPlayer::getInstance().maxExp(); }

}  // namespace vuro::ObjectManager
