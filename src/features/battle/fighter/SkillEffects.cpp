/*
 * Turns the effect ids of skills and statuses into sprites and tells the caller how long to wait
 * for them. Each function picks an id, reads the durations from its animation at once and returns
 * them, and adds a callback to an ActionStep that creates the sprite when the step plays. An id of
 * zero or less means no effect, so nothing is queued for it. Sprites go on the combat layers, or
 * on the caster itself for a cast without a place on the field.
 */
#include "features/battle/fighter/SkillEffects.h"

#include <cmath>

#include "config/combat/StatusConf.h"
#include "config/world/BodyIds.h"
#include "config/world/effects/EffectConf.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"

namespace vuro {

namespace {

constexpr int kFollowersEffect = 111284, kEnergyEffect = 10016;
// Used both for the missile's movement and as the wait that ShowFlySkill returns; the two must
// stay equal or hurts drift away from the impact.
constexpr double kFlightSeconds = 0.2;

bool isBehind(int effectId) { return EffectConf::getEffectBg(effectId) == 1; }

// Nothing for an effect that stands on a fighter.
std::optional<Vec2> fieldPoint(const TFighter& attacker, int place) {
    // These places give a fixed point on the screen or at slot 2 of a side; the empty result below
    // tells callers to use the fighter's own position.
    if (place == kMidScreen) return Director::windowSize().center();
    if (place != kOnOtherSide && place != kOnOwnSide) return {};
    const int side = place == kOnOwnSide ? attacker.nDir : attacker.oppositeSide();
    const Vec2 shift = side == OTHER_SIDE ? Vec2(75, 35) * startup().g_FightScale : Vec2();
    return TCombat::GetXYByPos(slotOf(side, 2)) + shift;
}

// The fallback is the caster's side for a cast and the target's side for a hit.
int facingOf(const TFighter& attacker, int place, int otherwise) {
    switch (place) {
        case kOnOtherSide: return attacker.oppositeSide();
        case kOnOwnSide: return attacker.nDir;
        case kMidScreen: return MY_SIDE;
        default: return otherwise;
    }
}

void showOnField(int effectId, const AnimationResult& animation, Vec2 point, int order, float scale = 1) {
    Node* layer = (isBehind(effectId) ? combat().bgLayer : combat().Layer).get();
    if (!layer) return;
    Node* effect = layer->add(makeEffect(effectId, animation), order);
    // makeEffect has already set the row's scale, so this multiplies it: 0.5 in the row and 2 here
    // give 1.
    effect->setScale(effect->scale().x * scale);
    effect->setPosition(point);
}

// Of art that points to the right.
float rotationAlong(Vec2 way) { return std::fmod(360 - toDegrees(std::atan2(way.y, way.x)), 360.f); }

void fly(int effectId, const TFighter& from, const TFighter& to, std::function<void()> onArrival) {
    const float lift = from.body.getObject() ? from.body.centre().y + 40 : 0;
    // With body centres at height 60, the missile starts 100 above the sender's position and ends
    // 80 above the receiver's. A sender without a body object gets no lift.
    const Vec2 start = from.GetXY() + Vec2(0, lift), end = to.GetXY() + Vec2(0, to.body.centre().y * 4 / 3);
    Node* missile = combat().Layer->add(makeEffect(effectId, SetResAnimation(effectId, from.nDir), true), kPopOrder);
    // The angle from atan2 is subtracted from 360 and wrapped: a way of (0, 1) gives 360 - 90 =
    // 270, and (0, -1) gives 450, which becomes 90.
    missile->setRotation(rotationAlong(end - start));
    missile->setPosition(start + Vec2(from.isOnOtherSide() ? 56 : -56, 0));
    // The missile's animation loops and never ends by itself, so the end of the flight has to
    // remove it, after onArrival has run.
    const auto arrive = [onArrival = std::move(onArrival)](Node& node) {
        if (onArrival) onArrival();
        node.remove();
    };
    missile->runAction(
        act::sequence({act::moveTo(kFlightSeconds, end).eased(ease::in(kLeastEaseRate)), act::callWithNode(arrive)}));
}

struct HitEffects {
    int enemy = 0, ownSide = 0;

    // The own-side effect needs attacker and target on one side and a positive id; otherwise even
    // a friend gets the enemy effect.
    int between(const TFighter& attacker, const TFighter& target) const {
        return attacker.nDir == target.nDir && ownSide > 0 ? ownSide : enemy;
    }
};

void ShowHurtSkill(ActionStep& step, const TFighter& attacker, const TFighter* target, HitEffects effects) {
    // A null target counts as having no effect, so callers may pass on the result of a lookup
    // unchecked.
    const int id = target ? effects.between(attacker, *target) : 0;
    if (id <= 0) return;
    const auto show = [id, animation = SetResAnimation(id, target->nDir)](TFighter& victim) {
        showOnField(id, animation, victim.GetXY() + getOffsetPos(victim, id), kEffectOrder);
    };
    step.add(*target, show, "TFighter:ShowHurtSkill");
}

EffectTimes hitTimesOf(const AnimationResult& animation) {
    EffectTimes times{animation.attackTime, animation.totalTime, animation.attackGap};
    // A hit at the very end is moved to the middle: with a total of 1.0, hit and after both become
    // 0.5. Without a hit time, the hurts start at once and the whole animation counts as after.
    if (times.hit == times.total) {
        times.hit = times.after = times.total / 2;
    } else if (times.hit <= 0) {
        times = {0, times.total, times.total};
    }
    // At least HURT_BACKWAIT must follow the hit. If after is 0.2 short, both after and total grow
    // by 0.2, while hit stays.
    const double lacking = std::max(HURT_BACKWAIT - times.after, 0.0);
    return {times.hit, times.total + lacking, times.after + lacking};
}

EffectTimes ShowHurtEffect(ActionStep& step, const TFighter& attacker, const TFighter& target, HitEffects effects,
                           int place, std::span<const int> furtherTargets) {
    // Here the effect shows twice: this call puts it at the seat from its row, and the code below
    // puts it at the target's position without an offset.
    if (place == kAtFeetAndSeat) ShowHurtSkill(step, attacker, &target, effects);
    for (const int index : place == kOnFighter ? furtherTargets : std::span<const int>()) {
        // The main target may be in the list too; it is skipped because it gets its effect below.
        if (index != target.sevindex) ShowHurtSkill(step, attacker, TFighter::Get(index), effects);
    }
    const int id = effects.between(attacker, target);
    // Further targets may already be queued at this point. The caller still gets the least wait
    // after the hit.
    if (id <= 0) return hitTimesOf({});
    const AnimationResult animation = SetResAnimation(id, facingOf(attacker, place, target.nDir));
    // A field point is fixed when the step is built, but the victim's position is read when it
    // plays, so the effect finds a victim that has moved.
    const auto show = [=, point = fieldPoint(attacker, place)](TFighter& victim) {
        const Vec2 seat = place == kOnFighter ? getOffsetPos(victim, id) : Vec2();
        showOnField(id, animation, point.value_or(victim.GetXY() + seat), kEffectOrder, startup().g_FightScale);
    };
    step.add(target, show, isBehind(id) ? "ShowHurtEffect : showbg Skill" : "ShowHurtEffect : show Skill");
    return hitTimesOf(animation);
}

}  // namespace

AnimationResult SetResAnimation(int effectId, int side) { return ResCreate({.id = effectId, .side = side}); }

Ref<Node> makeEffect(int effectId, const AnimationResult& animation, bool loops) {
    const auto effect = make<Sprite>();
    effect->setScale(EffectConf::getEffectScale(effectId));
    effect->setOpacity(EffectConf::getEffectAlpha(effectId));
    // Gives the sprite a picture before its action first runs.
    if (!animation.frameSets.empty()) effect->setFrame(animation.frameSets.front().frames.front());
    effect->runAction(loops ? act::forever(animation.action) : act::sequence({animation.action, act::removeSelf()}));
    return effect;
}

int GetEffectId(const TFighter& fighter, std::span<const int> ids) {
    const size_t side = fighter.nDir == MY_SIDE ? 0 : 1;
    const int64_t body = fighter.body.oldbody % kBody3DBase;
    switch (ids.size()) {
        case 1: return ids[0];
        case 2: return ids[side];
        // Four ids are two pairs, for even and then odd bodies, each ordered by side. Body 7 on
        // the other side takes ids[2 + 1]; body 12 on MY_SIDE takes ids[0]. Bodies from 100 up,
        // after the modulo, get no effect from such a list.
        case 4: return body < 100 ? ids[(body % 2 == 0 ? 0 : 2) + side] : 0;
        default: return 0;
    }
}

Vec2 getOffsetPos(const TFighter& fighter, int effectId) {
    const EffectRow* row = EffectConf::getEffectInfo(effectId);
    // Without an effect row or a body row there is nothing to measure, so the effect sits at the
    // fighter's origin.
    if (!row || !fighter.body.row()) return {};
    if (row->seat == EffectSeat::Heart) return fighter.body.centre();
    return {0, row->seat == EffectSeat::Head ? fighter.body.shownHeight() : 0};
}

EffectTimes ShowCastSkill(ActionStep& step, const TFighter& fighter, int effectId, int place) {
    if (effectId <= 0) return {};
    const AnimationResult animation = SetResAnimation(effectId, facingOf(fighter, place, fighter.nDir));
    const auto show = [=](TFighter& caster) {
        const Vec2 offset = getOffsetPos(caster, effectId);
        if (const auto point = fieldPoint(caster, place))
            return showOnField(effectId, animation, *point + offset, maxOrder);
        // As a child of the fighter the effect moves along with it; background effects go to the
        // layer behind the body.
        Node& holder = isBehind(effectId) ? caster.effectbgSprite : *caster.Sprite;
        holder.add(makeEffect(effectId, animation), maxOrder)->setPosition(offset);
    };
    step.add(fighter, show, "TFighter:ShowCastSkill");
    return {animation.attackTime, animation.totalTime, animation.totalTime - animation.attackTime};
}

EffectTimes ShowAllCastSkill(ActionStep& step, const TFighter& fighter, const SkillRow& skill) {
    const EffectTimes times = ShowCastSkill(step, fighter, GetEffectId(fighter, skill.effect1), skill.poseffect1);
    ShowCastSkill(step, fighter, GetEffectId(fighter, skill.effect1_1), skill.poseffect1);
    return times;
}

double ShowAttackCastSkill(TFighter& attacker, const SkillRow& skill) {
    ActionStep step;
    double hit = ShowAllCastSkill(step, attacker, skill).hit;
    // The step is empty only if neither cast layer had an effect, and then a fighter with fScale
    // set shows this one instead.
    if (attacker.moves.fScale && step.empty()) hit = ShowCastSkill(step, attacker, kFollowersEffect).hit;
    attacker.actList.append(std::move(step));
    // The hit time counts as a wait only for skills whose hurt time is 2; for others the cast
    // plays without delaying what follows.
    return SkillsConf::getHurtTime(skill.id) == 2 ? hit : 0;
}

double ShowFlySkill(TFighter& attacker, const SkillRow& skill, const TFighter& target, int targetNumber) {
    if (skill.effect2 <= 0) return 0;
    // A positive entry replaces the common missile for that target: the third target reads entry
    // 2. Without effect2 nothing flies, whatever the entries say.
    const int own = skill.flyeffect2.entry(targetNumber - 1);
    ActionStep step;
    const double seconds = ShowFlySkill(step, own > 0 ? own : skill.effect2, attacker, target);
    attacker.actList.append(std::move(step));
    return seconds;
}

double ShowFlySkill(ActionStep& step, int effectId, const TFighter& from, const TFighter& to,
                    std::function<void()> onArrival) {
    if (effectId <= 0) return 0;
    // The sender is kept by index and looked up again at launch, since it may be gone by then.
    const auto launch = [effectId, source = from.sevindex, onArrival = std::move(onArrival)](TFighter& receiver) {
        const TFighter* sender = TFighter::Get(source);
        if (sender && combat().Layer) return fly(effectId, *sender, receiver, onArrival);
        // With no sender or layer there is no flight, but the arrival callback still runs, so what
        // depends on it is not lost.
        if (onArrival) onArrival();
    };
    step.add(to, launch, "ShowFlySkill : show attack effect");
    return kFlightSeconds;
}

EffectTimes ShowAttackSkill(TFighter& attacker, const SkillRow& skill, const TFighter& target,
                            std::span<const int> furtherTargets, int castEffectId) {
    ActionStep step;
    const auto showLayer = [&](const SkillRow::Effects& enemy, const SkillRow::Effects& ownSide) {
        if (enemy.entry(1) <= 0 && ownSide.entry(1) <= 0) return EffectTimes{};
        const HitEffects effects{GetEffectId(attacker, enemy), GetEffectId(attacker, ownSide)};
        return ShowHurtEffect(step, attacker, target, effects, skill.pos, furtherTargets);
    };
    // A cast effect id given by the caller replaces both of the skill's hit layers.
    EffectTimes times = ShowCastSkill(step, target, castEffectId);
    if (castEffectId <= 0) {
        // Only the first layer sets the times, and only if it has a wait before the hit; otherwise
        // they stay zero. The second layer is shown without affecting them.
        if (const EffectTimes first = showLayer(skill.effect3, skill.effect4); first.hit > 0) times = first;
        showLayer(skill.effect3_1, skill.effect4_1);
    }
    attacker.actList.append(std::move(step));
    // For these hurt types the hurts start at once and the wait moves behind them: hit 0.4 and
    // after 0.6 become 0 and 1.0.
    if (SkillsConf::getHurtType(skill.id) != 0) times.after += std::exchange(times.hit, 0);
    return times;
}

EffectTimes ShowStatusEffectById(ActionStep& step, const TFighter& fighter, int64_t statusId) {
    const int id = static_cast<int>(statusId), second = StatusConf::getShowEffectId2(id);
    const EffectTimes first = ShowCastSkill(step, fighter, StatusConf::getShowEffectId(id));
    // Both effects start in the same step; the second, if there is one, decides the times.
    return second > 0 ? ShowCastSkill(step, fighter, second) : first;
}

void ShowStatusEffect(ActionStep& step, const TFighter& fighter, std::string_view outcome) {
    ShowCastSkill(step, fighter, StatusEffectConf::getEffectInfo(outcome));
}

void ShowMoveWSEffect(TFighter& fighter) {
    ActionStep step;
    step.add(fighter, [](TFighter& source) {
        if (!combat().uiLayer) return;
        const bool ours = !source.isOnOtherSide();
        const Vec2 gauge = ours ? combat().otherws : combat().mews;
        Node* spark =
            combat().uiLayer->add(makeEffect(kEnergyEffect, SetResAnimation(kEnergyEffect, source.nDir), true));
        spark->setPosition(source.GetXY() + (ours ? Vec2(-80, 0) : Vec2(80, -30)));
        spark->setRotation(rotationAlong(gauge - source.GetXY()));
        // The looping animation runs beside this movement, and removing the spark after half a
        // second ends both.
        spark->runAction(act::sequence({act::moveTo(0.5, gauge).eased(ease::in(0.8f)), act::removeSelf()}));
    });
    fighter.actList.append(std::move(step));
}

}  // namespace vuro
