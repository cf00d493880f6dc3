#include "world/registry/ObjectMng.h"

#include <algorithm>

#include "base/Log.h"
#include "core/state/Observer.h"
#include "engine/world/SceneManager.h"
#include "world/house/HouseMObject.h"
#include "world/registry/ClientObjects.h"
#include "world/registry/ObjectQueue.h"
#include "world/team/Team.h"

namespace vuro::ObjectMng {

namespace {

constexpr int kBlockObjectOrder = -4200000, kFurnitureFacing = 3;
constexpr int kLargestViewNumber = 100000, kViewMargin = 5;

bool loginGame = false;
std::set<int64_t> checkObjectList;  // the ids that objectNumber has taken
int objectNumChkKey = 0;            // new ones since the last recount

std::map<int64_t, Ref<BaseObject>>& m_ObjDict() {
    static auto* const objects = new std::map<int64_t, Ref<BaseObject>>;
    return *objects;
}

// Ends the entry with its object, whoever destroys that.
class Registration final : public ObjectComponent {
public:
    explicit Registration(BaseObject& object) : object_(object), key_(object.m_ullOid) {}

    void onDestroyed() override {
        if (getObject(key_) == &object_) m_ObjDict().erase(key_);
    }

private:
    BaseObject& object_;
    int64_t key_;
};

template <class Test>
BaseObject* firstThat(Test test) {
    for (const auto& [oid, object] : m_ObjDict()) {
        if (test(*object)) return object.get();
    }
    return nullptr;
}

}  // namespace

bool IsLoginGame() { return loginGame; }

void SetLoginGame(bool loggedIn) {
    loginGame = loggedIn;
    if (!loggedIn) bGMCamera = false;
}

BaseObject* getObject(int64_t oid) {
    const auto found = m_ObjDict().find(oid);
    return found == m_ObjDict().end() ? nullptr : found->second.get();
}

BaseObject* getSelfObject() { return m_selfOid > 0 ? getObject(m_selfOid) : nullptr; }

BaseObject* getRealIdObject(int64_t oid) {
    if (BaseObject* object = getObject(oid)) return object;
    return oid == 0 ? nullptr : firstThat([oid](const BaseObject& object) { return object.mRealOid == oid; });
}

BaseObject* getNpcIdObject(int64_t npcId) {
    return firstThat([npcId](const BaseObject& object) {
        return object.mObjType == OBJECT_NPC && object.mId == npcId && npcId != 0;
    });
}

BaseObject* getCharIdObject(int64_t charId) {
    return charId == 0 ? nullptr : firstThat([charId](const BaseObject& object) { return object.mCharId == charId; });
}

BaseObject* cObjectToScriptObject(const KMBaseObject& object) {
    BaseObject* const found = getObject(object.m_ullOid);
    return found == &object ? found : nullptr;
}

std::vector<Ref<BaseObject>> allObjects() {
    std::vector<Ref<BaseObject>> objects;
    for (const auto& [oid, object] : m_ObjDict()) objects.push_back(object);
    return objects;
}

std::map<int64_t, Ref<BaseObject>> getTypeObject(int types) {
    auto objects = m_ObjDict();
    std::erase_if(objects, [types](const auto& entry) { return !(entry.second->m_iObjType & types); });
    return objects;
}

bool isSelfOid(int64_t oid) { return oid != 0 && oid == m_selfOid; }

bool IsNpc(int64_t oid) {
    const BaseObject* object = getObject(oid);
    return object && object->mObjType == OBJECT_NPC;
}

bool isProcOid(int64_t oid) { return getObject(oid) && (isSelfOid(oid) || Team::getInstance().checkIsTeamMember(oid)); }

bool isSelfFlying() {
    const BaseObject* me = getSelfObject();
    return me && me->m_bFlyObject;
}

int64_t getMyPetOid() {
    const BaseObject* me = getSelfObject();
    return me ? me->mViewPetOid : 0;
}

BaseObject* registerObject(const Ref<BaseObject>& object, int64_t oid) {
    if (!object) return nullptr;
    if (oid > 0) {
        destroyObjectByOid(oid);
        object->SetOid(oid);
    }
    object->component<Registration>();
    m_ObjDict()[object->m_ullOid] = object;
    return object.get();
}

BaseObject* createObject(int body, int64_t oid) {
    return registerObject(BaseObject::createObject(OBJECT_TYPE_3D, body, KMZ_OBJECT_DEFZORDER, ELoadAni_Async), oid);
}

BaseObject* createMeObject(int body, int64_t oid) {
    return registerObject(BaseObject::createObject(OBJECT_TYPE_3D, body), oid);
}

BaseObject* createObjectEx(int body, int z, int64_t oid, bool noRegister, ObjectKind kind) {
    const Ref<BaseObject> object = BaseObject::createObjectEx(kind, body, z, ELoadAni_Async);
    return noRegister ? object.get() : registerObject(object, oid);
}

BaseObject* createHouseObject(int body, int64_t oid) {
    BaseObject* const piece = registerObject(BaseObject::createObject(OBJECT_TYPE_2D, body), oid);
    if (!piece) return nullptr;
    piece->m_iObjType = EObjectType_House;
    piece->m_bHouseObj = piece->netObject = true;
    piece->AddNotifyObjMsg(kFurnitureTouches);
    piece->setFaceDir(kFurnitureFacing);
    piece->component<HouseMObject>();
    return piece;
}

BaseObject* createHouseBlockObject(int body) {
    cclogex("bodyid===========", body);
    return registerObject(BaseObject::createObject(OBJECT_TYPE_2D, body, kBlockObjectOrder, ELoadAni_Sync), 0);
}

Ref<KMBaseObject> createMagicObject(int body) {
    Ref<KMBaseObject> object = KMObject::create(body, 0);
    if (!object) return nullptr;
    object->m_iObjType = EObjectType_Magic;
    object->m_bNoMaskDraw = true;
    object->detach();
    return object;
}

void destroyObjectByOid(int64_t oid) { destroyObject(getObject(oid)); }

void destroyObject(BaseObject* object) {
    if (object) object->destroyObject();
}

void removeAllObject() {
    for (const auto& object : allObjects()) object->destroyObject();
    clearShownObjects();
}

void removeAllObjectNoMe() {
    resetCmd();
    BaseObject* const me = getSelfObject();
    for (const auto& object : allObjects()) {
        if (object.get() != me) object->destroyObject();
    }
    if (me) me->ClearFollower();
    clearShownObjects();
}

void removeTypeObject(int types) {
    for (const auto& object : allObjects()) {
        if (types <= 0 || (object->m_iObjType & types)) object->destroyObject();
    }
    SceneManager::ClearMapObjectByType(types > 0 ? types : -1);
    std::erase_if(checkObjectList, [](int64_t oid) { return !getObject(oid); });
    checkObjectViewNumber();
}

void beginFight() { removeTypeObject(EMapRelateObjectMask); }

void endFight() { removeTypeObject(EMapRelateObjectMask); }

bool canAddObject(int64_t oid, int type) {
    if (oid <= 0) return false;
    return objectNumber < objectMax || (type != OBJECT_HUMAN && type != OBJECT_SUMMONER) || isSelfOid(oid) ||
           reqireObject.contains(oid) || getObject(oid);
}

void checkAddObject(int64_t oid) {
    if (oid <= 0 || !checkObjectList.insert(oid).second) return;
    if (++objectNumChkKey <= objectMax) {
        ++objectNumber;
        return;
    }
    objectNumChkKey = 0;
    checkObjectViewNumber();
}

void checkDelObject(int64_t oid) {
    if (checkObjectList.erase(oid) > 0) objectNumber = std::max(objectNumber - 1, 0);
}

void setObjectViewNumber(int viewNumber, int maximum) {
    objectViewNum = std::clamp(viewNumber, 1, kLargestViewNumber);
    objectMax = maximum < objectViewNum ? objectViewNum + kViewMargin : maximum;
}

void checkObjectViewNumber() {
    objectNumber = static_cast<int>(
        std::ranges::count_if(m_ObjDict(), [](const auto& entry) { return entry.second->m_iAutoShowLevel > 0; }));
}

void clearShownObjects() {
    checkObjectList.clear();
    objectNumber = 0;
}

}  // namespace vuro::ObjectMng
