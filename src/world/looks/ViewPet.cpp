/*
 * Makes, places and removes an object's view pet. addPet stores the record and createViewPet
 * builds the pet from it, so a pet that was removed can be made again without a new message.
 * mViewPetOid links the owner to the pet and is 0 after removal.
 */
#include <utility>

#include "config/combat/PetsConf.h"
#include "core/state/PlayerOptions.h"
#include "model/pets/PetInfoData.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"
#include "world/object/BodyClips.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kFollowDistance = 8;

}  // namespace

ViewPetRecord ViewPetRecord::read(const Value& record) {
    return {.oid = record["oid"].toInt64(),
            .poid = record["poid"].toInt64(),
            .id = record["id"].toInt(),
            .color = record["color"].toInt(),
            .name = record["name"].toText()};
}

void ObjectRiding::addPet(const ViewPetRecord& record) {
    // The old pet has to go first, since createViewPet does nothing while it exists.
    removeViewPet();
    // A new object takes the place of one with its id, so a pet may have neither its owner's nor the player's.
    const bool isPet = record.oid != 0 && record.oid != object_.m_ullOid && !ObjectMng::isSelfOid(record.oid);
    mViewPetInfo = isPet ? std::optional(record) : std::nullopt;
    // With pets switched off, another player's record is still stored for a later updateViewPet.
    if (object_.isOwnPlayer() || !playerOptions().g_Config_close_pet) createViewPet();
    if (object_.isOwnPlayer()) PetInfoData::getInstance().viewPetChanged();
}

void ObjectRiding::createViewPet() {
    if (!mViewPetInfo || ObjectMng::getObject(object_.mViewPetOid)) return;
    const ViewPetRecord record = *mViewPetInfo;
    const PetRow* row = PetsConf::getPetsDataByPetId(record.id);
    BaseObject* pet = row ? ObjectMng::createObject(BodyClips::convert3DBody(row->body), record.oid) : nullptr;
    if (!pet) return;
    pet->mRealBodyId = row->body;
    pet->mRealOid = record.oid;
    pet->decorations().setObjName(record.name);
    pet->switchObjectColor(record.color);
    // Copies the owner's change as it is now; updateSpeed has to follow, as it reads this field.
    pet->riding().mSpeedChange = mSpeedChange;
    pet->riding().updateSpeed();
    pet->m_iObjType = EObjectType_Summoner;
    const Cell place = ObjectMng::getValidPos(&object_);
    pet->SetPos(place.x, place.y);
    object_.AddFollower(pet, kFollowDistance);
    object_.mViewPetOid = record.oid;
}

void ObjectRiding::removeViewPet() {
    // The id is cleared before the pet is destroyed, so a call that comes back meanwhile finds
    // nothing to remove.
    if (const int64_t oid = std::exchange(object_.mViewPetOid, 0)) ObjectMng::destroyObjectByOid(oid);
}

void ObjectRiding::resetPetPosition() {
    if (BaseObject* pet = ObjectMng::getObject(object_.mViewPetOid)) pet->SetPixelPos(object_.position());
}

}  // namespace vuro
