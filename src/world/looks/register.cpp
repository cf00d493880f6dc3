/*
 * Connects script messages to the looks of world objects. The handlers find their object, do
 * nothing when it is absent, and pass the values on to its components. giveBodyEffect listens for
 * changes of body instead, and the statue's state is cleared along with the world.
 */
#include "config/world/effects/BodyEffect2DConf.h"
#include "core/Features.h"
#include "engine/render/HueMatrix.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectEffects.h"
#include "world/looks/ObjectRiding.h"
#include "world/looks/StarTowerStatue.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kFastBuff = 3, kSlowBuff = 4;

BaseObject* objectOf(const Value& oid) { return ObjectManager::getObject(oid.toInt64()); }

void shiftHue(BaseObject* object, const Value& hue) {
    // The fallback of -1 lies outside the range, so a message without a hue changes nothing, while
    // 0 and 360 are both applied.
    const int degrees = hue.toInt(-1);
    if (object && degrees >= 0 && degrees <= 360) object->setObjectColorInfo(kHueColorMode, degrees);
}

void S58(const Value& data) {
    BaseObject* npc = objectOf(data["npc_oid"]);
    // A message without a colour keeps the present one; unchecked, toInt would supply a value that
    // wasn't sent.
    if (npc && !data["color"].isNothing()) npc->switchObjectColor(data["color"].toInt());
}

void S27(const Value& data) {
    BaseObject* object = objectOf(data["oid"]);
    if (object && !data["n_color"].isNothing()) object->decorations().setNameColor(data["n_color"].toInt());
}

void S62(const Value& data) {
    BaseObject* self = ObjectMng::getSelfObject();
    // A missing field keeps the shape, whereas a 0 brings back the own look.
    if (!self || data["1"].isNothing()) return;
    self->riding().shapeBody = data["1"].toInt();
    self->riding().ChangeShape();
}

void s2c_shape_chg_ref(const Value& data) {
    BaseObject* object = objectOf(data["1"]);
    if (!object) return;
    // Must be set before ChangeShape, which takes no argument and reads it from the component.
    object->riding().shapeBody = data["2"].toInt();
    object->riding().shapePos = data["3"].toInt();
    object->riding().ChangeShape();
}

void S328(const Value& data) {
    if (BaseObject* object = objectOf(data["1"])) {
        object->decorations().setKuaFuDaLuanDouInfo(data["2"].toInt(), data["3"].toInt(), data["4"].toInt64());
    }
}

void GS20(const Value& data) {
    // The record names the owner in `poid` and the pet in `oid`; without the owner the record is
    // dropped.
    if (BaseObject* owner = objectOf(data["poid"])) owner->riding().addPet(ViewPetRecord::read(data));
}

void XZSP_NPC_BUFF(const Value& data) {
    BaseObject* racer = objectOf(data["npc_oid"]);
    if (!racer) return;
    const int kind = g_XIAO_ZHU_SAI_PAO_BUFF_DATA(data["buff_id"].toInt());
    // Kind 3 gives 1.2 and kind 4 gives 0.8. Any other gives 1, which setSpeedChange stores as no
    // change and so ends an earlier buff. The new speed counts only after updateSpeed.
    racer->riding().setSpeedChange(kind == kFastBuff ? 1.2f : kind == kSlowBuff ? 0.8f : 1);
    racer->riding().updateSpeed();
    // Kinds other than 3 and 4 leave the speed alone but still show their status when above 0.
    kind > 0 ? racer->decorations().showPlayerStatus(kind) : racer->decorations().removePlayerStatus();
}

// An object has no effects component until it needs one; from then on that hears of new bodies by itself.
void giveBodyEffect(KMBaseObject& changed, const ObjectEvent::BodyInfo& change) {
    // Bodies without an entry stop here, before effects() would create the component.
    if (!change.bodyupdate || !BodyEffect2DBindConf::getInfo(change.newBodyId)) return;
    if (BaseObject* object = BaseObject::of(&changed)) object->effects().checkBody2DEffect();
}

}  // namespace

// The script messages that change how world objects look, and the effects that some bodies always carry.
void registerLooks(Features& features) {
    features.script("S27", S27);
    features.script("S58", S58);
    features.script("S62", S62);
    features.script("s2c_shape_chg_ref", s2c_shape_chg_ref);
    features.script("S115", MultiRiderMng::S115);
    features.script("S328", S328);
    features.script("GS20", GS20);
    features.script("XZSP_NPC_BUFF", XZSP_NPC_BUFF);
    features.script("XST_S2C_MES_1", StarTowerStatue::XST_S2C_MES_1);
    features.script("s2c_color_chg", [](const Value& data) { shiftHue(ObjectMng::getSelfObject(), data["1"]); });
    // Here "1" names the object and the hue moves to "2"; the message for the own player has its
    // hue in "1".
    features.script("s2c_color_chg_ref", [](const Value& data) { shiftHue(objectOf(data["1"]), data["2"]); });
    features.reset(ResetStage::World, StarTowerStatue::reset);
    KMBaseObject::registerObjectNotify<ObjectEvent::BodyInfo>("BaseObject.checkBody2DEffect", giveBodyEffect);
}

}  // namespace vuro
