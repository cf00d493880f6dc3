/*
 * Lets windows show their figures as world objects. supplyFigures puts two functions into
 * figureSource: one makes a WorldFigure for a look, the other describes the own player's look from
 * his object on the map. A WorldFigure wraps one object from createFightUIObject and passes looks,
 * actions, angles and sizes on to it.
 */
#include "world/registry/WorldFigure.h"

#include "ui/figure/Figure.h"
#include "world/object/BodyClips.h"
#include "world/registry/ObjectMng.h"
#include "world/registry/Outfit.h"
#include "world/registry/UIObjects.h"

namespace vuro {

namespace {

class WorldFigure final : public Figure {
public:
    explicit WorldFigure(const FigureLook& look)
        : object_(ObjectMng::createFightUIObject(BodyClips::convert3DBody(look.body))) {
        setPassesColorDown(true);
        BaseObject::setUIObject(object_.get(), true);
        object_->m_iObjType = EObjectType_USControls;
        add(object_);
        // The object so far wears only its body's own parts; this brings the weapon, glow and dyes
        // of the look. The class is final, so the virtual call from the constructor reaches the
        // right method.
        setLook(look);
    }

    // Sets each part on every call, 0 included, so nothing of the former look stays on. Hair of 0
    // or less falls back to the body's own hair, but clothes have no such fallback: clothes 0 sets
    // part 0. The dyes follow the parts they colour.
    void setLook(const FigureLook& look) override {
        const int body = BodyClips::convert3DBody(look.body);
        object_->setBodyId(body);
        object_->SetBodyPartId(OBJECTBODY_WEAPON, Outfit::partId(look.weapon));
        object_->setBodyPartEffect(OBJECTBODY_WEAPONEFF, Outfit::partId(look.weaponGlow));
        object_->SetBodyPartId(OBJECTBODY_HAIR,
                               Outfit::partId(look.hair > 0 ? look.hair : GetHairDressByBody(body).hair));
        object_->SetBodyPartId(OBJECTBODY_CLOTHES, Outfit::partId(look.clothes));
        SetObjectColorSwitch(object_.get(), body, look.hairDye, OBJECTBODY_HAIR);
        SetObjectColorSwitch(object_.get(), body, look.clothesDye, OBJECTBODY_CLOTHES);
    }
    void setAction(int action) override { object_->setActionId(action); }
    float faceAngle() const override { return object_->m_fFaceAngle; }
    void setFaceAngle(float degrees) override { object_->setFaceAngle(degrees); }
    void setSizeKey(std::string_view key) override { BaseObject::setUIObjectSize(object_.get(), key); }

private:
    Ref<BaseObject> object_;
};

// Empty until the own object exists. Body, hair and clothes come from mRealBodyId and pmClothes,
// so another body shown in its place on the map doesn't reach the window. Without a weapon the
// glow is 0, whatever wq holds.
std::optional<FigureLook> ownLook() {
    const BaseObject* const me = ObjectMng::getSelfObject();
    if (!me) return std::nullopt;
    const HairDress parts = GetHairDressByBody(me->mRealBodyId, me->pmClothes);
    return FigureLook{.body = me->mRealBodyId,
                      .weapon = me->weaponbody,
                      .weaponGlow = me->weaponbody > 0 ? GetEquipWeaponEffBody(me->mRealBodyId, me->wq) : 0,
                      .hair = parts.hair,
                      .clothes = parts.clothes,
                      .hairDye = me->hc,
                      .clothesDye = me->cc};
}

}  // namespace

void supplyFigures() {
    figureSource() = {.create = [](const FigureLook& look) { return make<WorldFigure>(look); }, .ownLook = ownLook};
}

}  // namespace vuro
