#include "features/battle/scene/PeerlessCamera.h"

#include <algorithm>
#include <utility>

#include "config/world/effects/EffectConf.h"
#include "core/audio/AudioMananger.h"
#include "core/constants/DrawOrder.h"
#include "engine/Director.h"
#include "engine/sprite/ColorLayer.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"

namespace vuro::TCombat {

namespace {

constexpr int kBurstEffect = 111295, kBurstSound = 601;
constexpr Color kDarkness{0, 0, 0, 192};
constexpr float kAttackerScale = 1.3f;
constexpr double kAttackerWait = 0.2;

// Answers how long it lasts.
double showBurst(const TFighter& attacker) {
    const AnimationResult burst = SetResAnimation(kBurstEffect, attacker.nDir);
    combat().Layer->add(makeEffect(kBurstEffect, burst), maxOrder + 101)->setPosition(attacker.GetXY());
    if (const auto sound = EffectConf::getSound(kBurstSound)) AudioMananger::getInstance().playEffect(*sound);
    return burst.totalTime;
}

}  // namespace

double ShowWushuang(TFighter& attacker, int target, std::span<const int> furtherTargets) {
    endWushuang();
    CombatState& state = combat();
    state.FightMaskLayer = make<ColorLayer>(kDarkness, Director::windowSize());
    state.Layer->add(state.FightMaskLayer, maxOrder + 100);
    for (TFighter* fighter : TFighter::all()) {
        const int index = fighter->sevindex;
        fighter->setLifted(fighter == &attacker || index == target || std::ranges::count(furtherTargets, index) > 0);
    }
    state.peerlessAttacker = attacker.sevindex;
    attacker.roleSprite.setScale(kAttackerScale * attacker.body.rolescale);
    SetEndWushuang(showBurst(attacker));
    return kAttackerWait;
}

void SetEndWushuang(double delay) {
    if (combat().FightMaskLayer) combat().FightMaskLayer->after(delay, endWushuang);
}

void endWushuang() {
    const Ref<Node> mask = std::exchange(combat().FightMaskLayer, nullptr);
    if (!mask) return;
    mask->remove();
    for (TFighter* fighter : TFighter::all()) fighter->setLifted(false);
    if (TFighter* attacker = TFighter::Get(combat().peerlessAttacker))
        attacker->roleSprite.setScale(attacker->body.rolescale);
}

}  // namespace vuro::TCombat
