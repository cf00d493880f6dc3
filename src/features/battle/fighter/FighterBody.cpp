#include "features/battle/fighter/FighterBody.h"

#include "config/combat/StatusConf.h"
#include "config/world/BodyIds.h"
#include "config/world/roles/JobClassConf.h"
#include "engine/Director.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"
#include "world/looks/ObjectEffects.h"
#include "world/object/Object3D.h"
#include "world/registry/Outfit.h"

namespace vuro {

namespace {

constexpr int kDeadBody = 1001086, kLastHumanBody = 100, kLastColorIndex = 10, kChangeEffect = 234, kBodiesAtOnce = 4;
constexpr Node::Tag kObjectTag = 11001;

int kindOf(int64_t body) { return body > kLastHumanBody ? g_OBJECT_MONSTER : g_OBJECT_HUMAN; }
int actionOf(int atkAction) { return atkAction == 1 ? EAction_MAGIC : EAction_ATTACK; }

Ref<BaseObject> makeObject() {
    return BaseObject::createObject("Object3D", 0, 0, ELoadAni_Sync, BaseObject::Creation::createUIBaseObject);
}

// The first few bodies of a frame stand at once; the rest of a crowd follows from the background.
int nextLoadType() {
    static uint64_t frame = 0;
    static int bodies = 0;
    if (std::exchange(frame, Director::frameCount()) != Director::frameCount()) bodies = 0;
    return ++bodies <= kBodiesAtOnce ? ELoadAni_Sync : ELoadAni_Async;
}

}  // namespace

void FighterBody::Create(const FighterRecord& record, bool bShowFighterEffect) {
    oldbody = defbody = record.raisedBody();
    oldtype = nObjectType = kindOf(record.body);
    feature_ = record.feature.value_or(FighterFeature{});
    pmClothes = dyeStage(feature_.cc);
    weaponbody = Outfit::partId(record.weapon);

    pObject = makeObject();
    pObject->effects().mbShowFighterEffect = bShowFighterEffect;
    fighter_.roleSprite.add(pObject, 0, kObjectTag);
    pObject->m_iLoadAniType = nextLoadType();
    wear(BodyClips::convert3DBody(defbody), true);
    pObject->m_iLoadAniType = ELoadAni_Sync;
    pObject->createShadowSprite();
    for (const int action : {EAction_ATTACK, EAction_MAGIC, EAction_UNDERATTCK}) pObject->PreLoadResource(action);
    if (record.cl) SetColorByIndex(*record.cl);
    SetRoleScale(record.scaling.value_or(100));
}

Ref<BaseObject> FighterBody::CopyActor(int opacity) const {
    if (!pObject) return nullptr;
    const auto copy = makeObject();
    copy->SetBodyInfo(nType, EAction_COMBATIDLE, fighter_.nDir);
    dress(*copy);
    copy->setAllNodeOpacity(opacity);
    return copy;
}

const BodyRow* FighterBody::row() const { return pObject ? Object3DBodyConf::getConfig(nType) : nullptr; }

int FighterBody::classId() const { return JobClassConf::getClass(nType) ? nType : roleNumber(nType); }

float FighterBody::heightOf(int64_t body) const {
    const BodyRow* config = Object3DBodyConf::getConfig(body);
    return (config ? config->height * config->scale : HPBAR_OFFSET) * rolescale;
}

float FighterBody::getObjectHeight() const { return heightOf(defbody); }

float FighterBody::shownHeight() const { return heightOf(pObject ? nType : 0); }

Vec2 FighterBody::centre() const { return row() ? Vec2(row()->center.x, row()->center.y) : Vec2(); }

float FighterBody::getAttackLen() const {
    if (!pObject) return ATK_DIST;
    const Object3D* model = pObject->body3D();
    return model ? model->getObjectAttackLength() : pObject->getAttackLen();
}

float FighterBody::getUnderAttackLen() const { return row() ? row()->atklenoffset : 0; }

FighterBody::AttackTime FighterBody::GetAttackTime(int atkAction) const {
    const auto info = BodyClips::getActionAttackInfo(nType, actionOf(atkAction));
    return {info.length, info.firstHit.value_or(0)};
}

double FighterBody::actionTime(int action) const { return BodyClips::getActionAttackInfo(nType, action).length; }

bool FighterBody::isLyingDown() const { return nType == kDeadBody; }

void FighterBody::pose(int action, int dir, bool once) {
    if (!pObject) return;
    fighter_.cancel(TFighter::Timer::Pose);
    pObject->StartAnimation(once ? 1 : 0);
    pObject->SetBodyInfo(nType, action, isLyingDown() ? BaseObject::kKeep : dir);
}

void FighterBody::IdleNow() { loop(EAction_COMBATIDLE, fighter_.nDir); }

void FighterBody::AttackObject(int atkAction) {
    pose(actionOf(atkAction), fighter_.nDir, true);
    fighter_.after(
        actionTime(actionOf(atkAction)), [this] { IdleNow(); }, TFighter::Timer::Pose);
}

void FighterBody::HurtObject() { pose(EAction_UNDERATTCK, fighter_.nDir, true); }

double FighterBody::DeadObject() {
    if (!pObject) return 0;
    wear(kDeadBody, false);
    topple();
    return actionTime(EAction_DEAD);
}

void FighterBody::wear(int body, bool dressed, int hue) {
    nType = body;
    dressed_ = dressed;
    cl = hue;
    if (!pObject) return;
    for (const int slot : {OBJECTBODY_WEAPON, OBJECTBODY_HAIR, OBJECTBODY_CLOTHES}) pObject->SetBodyPartId(slot, 0);
    IdleNow();
    dress(*pObject);
}

void FighterBody::dress(BaseObject& object) const {
    object.switchObjectColor(0);
    if (dressed_) {
        object.mRealBodyId = nType;
        object.wq = static_cast<int>(feature_.wq);
        object.hc = feature_.hc;
        object.cc = feature_.cc;
        Outfit::holdWeapon(object, weaponbody);
        Outfit::wearHairAndClothes(object, nType, pmClothes);
    }
    updateObjectColor(object);
}

// Without a hue the dye of the clothes stays.
void FighterBody::updateObjectColor(BaseObject& object) const {
    const int hue = cl > 0 ? cl : dressed_ ? colorhue : 0;
    if (hue > 0) object.switchObjectColor(hue);
}

void FighterBody::SetRoleScale(int percent) {
    if (percent > 0) rolescale = static_cast<float>(percent) / 100;
    fighter_.roleSprite.setScale(rolescale);
    fighter_.bars.resetHPHeight();
}

void FighterBody::SetColorByIndex(int index) {
    if (!pObject) return;
    if (index == 0 || index > kLastColorIndex) {
        colorhue = index;
    } else if (const JobClassRow* job = JobClassConf::getClass(classId())) {
        colorhue = job->hueOfSlot(index).value_or(colorhue);
    }
    dress(*pObject);
}

void FighterBody::ChangeBody(const DamageRecord& record) {
    if (record.newHp && record.newMaxHp) fighter_.bars.setHp(record.newHp, record.newMaxHp);
    if (record.newSp && record.maxSp) fighter_.bars.setSp(record.newSp, record.maxSp);
    if (record.changeShape > 0) {
        oldbody = record.changeShape;
        if (!isLyingDown()) wear(BodyClips::convert3DBody(oldbody), true);
    }
    if (record.scaling) SetRoleScale(*record.scaling);
    if (record.changeShape > 0 || record.scaling) resetBodyHeight();
    if (record.name) fighter_.bars.SetName(*record.name);
    if (record.cl) SetColorByIndex(*record.cl);
}

void FighterBody::CreateNewFightBody(std::span<const int> bodyid) {
    if (bodyid.empty() || bodyid[0] <= 0 || isLyingDown()) return;
    lend(bodyid);
    showChangeEffect();
}

void FighterBody::lend(std::span<const int> bodyid) {
    const int body = BodyClips::convert3DBody(bodyid[0]);
    const bool own = body == defbody;
    nObjectType = kindOf(body - kBody3DBase);
    wear(body, own, !own && bodyid.size() > 1 ? bodyid[1] : 0);
    resetBodyHeight();
}

void FighterBody::showChangeEffect() {
    if (!combat().Layer) return;
    const AnimationResult animation = SetResAnimation(kChangeEffect, fighter_.nDir);
    combat().Layer->add(makeEffect(kChangeEffect, animation), fighter_.GetZ())->setPosition(fighter_.GetXY());
    fighter_.roleSprite.stopAllActions();
    fighter_.roleSprite.runActionNow(act::sequence({act::hide(), act::delay(animation.totalTime), act::show()}));
}

void FighterBody::setNextBody() {
    for (const DamageRecord& record : fighter_.statuses.status) {
        const auto bodyid = StatusConf::getBodyid(static_cast<int>(*record.status));
        if (!bodyid.empty() && bodyid[0] > 0) return lend(bodyid);
    }
    nObjectType = oldtype;
    wear(BodyClips::convert3DBody(oldbody), true);
    resetBodyHeight();
}

void FighterBody::resetBodyHeight() {
    fighter_.bars.resetHPHeight();
    fighter_.statuses.resetStatusEffect();
}

}  // namespace vuro
