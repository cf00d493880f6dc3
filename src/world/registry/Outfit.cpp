#include "world/registry/Outfit.h"

#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectRiding.h"

namespace vuro::Outfit {

namespace {

// The dye of clothes goes onto the body, which may be a shape's or a shared mount's.
bool showsOwnBody(const BaseObject& object) {
    const auto* riding = object.findComponent<ObjectRiding>();
    return !riding || !(riding->isDriving() || riding->isChangeShape());
}

}  // namespace

void holdWeapon(BaseObject& object, int64_t weaponBody) {
    object.weaponbody = partId(weaponBody);
    object.SetBodyPartId(OBJECTBODY_WEAPON, object.weaponbody);
    object.setBodyPartEffect(OBJECTBODY_WEAPONEFF,
                             object.weaponbody > 0 ? GetEquipWeaponEffBody(object.mRealBodyId, object.wq) : 0);
}

void wearHairAndClothes(BaseObject& object, int body, int clothesVariant) {
    const auto wear = [&](int slot, int id, int64_t dyeWord) {
        if (id == 0 && object.GetBodyPartId(slot) == 0) return;
        object.SetBodyPartId(slot, id);
        if (id > 0) dye(object, body, slot, dyeWord);
    };
    const HairDress parts = GetHairDressByBody(body, clothesVariant);
    object.mHair = partId(parts.hair);
    object.mDress = partId(parts.clothes);
    wear(OBJECTBODY_HAIR, object.mHair, object.hc);
    wear(OBJECTBODY_CLOTHES, object.mDress, object.cc);
}

void dye(BaseObject& object, int body, int slot, int64_t dyeWord) {
    if (showsOwnBody(object)) SetObjectColorSwitch(&object, body, dyeWord, slot);
}

void ride(BaseObject& object, int mount) {
    object.riding().SetMount(mount);
    if (object.wingId > 0) object.riding().SetWing(object.wingId);
    object.riding().updateSpeed();
}

void setSpeed(BaseObject& object, int percent) {
    object.riding().setSpeedChange(static_cast<float>(percent) / 100);
    object.riding().updateSpeed();
}

void showLeaderMark(BaseObject& object, bool leads) {
    object.decorations().SetLeaderFlag(leads ? std::optional(1) : std::nullopt);
}

}  // namespace vuro::Outfit
