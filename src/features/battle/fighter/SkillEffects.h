#pragma once

#include <span>

#include "config/combat/SkillsConf.h"
#include "core/constants/DrawOrder.h"
#include "features/battle/fighter/ActionQueue.h"
#include "ui/effects/ResData.h"

// The effects of skills and statuses. Each stands where its fighter is when the step plays. Those without a step
// parameter queue one on the attacker.
namespace vuro {

// Where a skill's effects play.
enum SkillEffectPlace { kOnFighter = 1, kOnOtherSide = 2, kOnOwnSide = 3, kAtFeetAndSeat = 4, kMidScreen = 5 };

struct EffectTimes {
    double hit = 0;  // the wait before the hurts
    double total = 0;
    double after = 0;  // the hit
};

inline constexpr int kHitFlash = 1228;
inline constexpr int kEffectOrder = maxOrder + KMZ_SPECIALUI_ZORDER, kPopOrder = kEffectOrder + 200;

// With a lower rate a rush or a missile is all but there in its first frame, and is never seen on its way.
inline constexpr double kLeastEaseRate = 0.75;

AnimationResult SetResAnimation(int effectId, int side);
// With its row's scale and opacity. It removes itself, unless it loops.
Ref<Node> makeEffect(int effectId, const AnimationResult& animation, bool loops = false);

int GetEffectId(const TFighter& fighter, std::span<const int> ids);
Vec2 getOffsetPos(const TFighter& fighter, int effectId);

EffectTimes ShowCastSkill(ActionStep& step, const TFighter& fighter, int effectId, int place = 0);
EffectTimes ShowAllCastSkill(ActionStep& step, const TFighter& fighter, const SkillRow& skill);  // those of the first
double ShowAttackCastSkill(TFighter& attacker, const SkillRow& skill);

double ShowFlySkill(TFighter& attacker, const SkillRow& skill, const TFighter& target, int targetNumber = 1);
double ShowFlySkill(ActionStep& step, int effectId, const TFighter& from, const TFighter& to,
                    std::function<void()> onArrival = {});

EffectTimes ShowAttackSkill(TFighter& attacker, const SkillRow& skill, const TFighter& target,
                            std::span<const int> furtherTargets = {}, int castEffectId = 0);

// A status acts; the times are those of its last effect.
EffectTimes ShowStatusEffectById(ActionStep& step, const TFighter& fighter, int64_t statusId);
void ShowStatusEffect(ActionStep& step, const TFighter& fighter, std::string_view outcome);
void ShowMoveWSEffect(TFighter& fighter);  // peerless energy flies to the other side's gauge

}  // namespace vuro
