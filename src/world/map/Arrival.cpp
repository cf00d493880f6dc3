#include "world/map/Arrival.h"

#include "engine/world/SceneManager.h"
#include "world/looks/ObjectDecorations.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

std::vector<Ref<Node>> travellersOf(const EnterMapRecord& record) {
    std::vector<Ref<Node>> travellers;
    const auto addWithPet = [&](BaseObject* object) {
        if (!object) return;
        travellers.push_back(object->shared_from_this());
        if (BaseObject* const pet = ObjectMng::getObject(object->mViewPetOid))
            travellers.push_back(pet->shared_from_this());
    };
    addWithPet(ObjectMng::getSelfObject());
    for (const EnterMapRecord::Member& member : record.member) addWithPet(ObjectMng::getObject(member.oid));
    return travellers;
}

void markAsArriving(const std::vector<Ref<Node>>& travellers, bool arriving) {
    for (const Ref<Node>& traveller : travellers) {
        for (const int bit : {1, 2}) BaseObject::of(traveller.get())->SetBitAttr(bit, arriving);
    }
}

void stand(BaseObject& object, Cell cell) {
    object.StopMove();
    object.SetPos(cell.x, cell.y);
    object.setActionId(EAction_IDLE);
}

void standWithPet(BaseObject& object, Cell cell) {
    stand(object, cell);
    if (BaseObject* const pet = ObjectMng::getObject(object.mViewPetOid)) stand(*pet, ObjectMng::getValidPos(&object));
}

void placePlayer(BaseObject& me, Cell cell) {
    me.setObjectServerType(OBJECT_ACTOR);
    standWithPet(me, cell);
    SceneManager::getInstance().SetControlObject(me.GetOid());
    SceneManager::getInstance().SetBindViewObject(me.GetOid());
}

}  // namespace

void placeArrivals(const EnterMapRecord& record) {
    const auto travellers = travellersOf(record);
    markAsArriving(travellers, true);
    BaseObject* const me = ObjectMng::getSelfObject();
    if (me) placePlayer(*me, {record.x, record.y});
    for (const auto& [oid, cell] : record.member) {
        BaseObject* const member = ObjectMng::getObject(oid);
        if (!member || member == me || !cell) continue;
        standWithPet(*member, *cell);
        if (me && me->decorations().nameNc != 0) member->decorations().setNameColor(me->decorations().nameNc);
    }
    markAsArriving(travellers, false);
}

}  // namespace vuro
