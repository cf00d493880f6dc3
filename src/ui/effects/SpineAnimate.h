#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/anim/KMAnimationSpine.h"

// A skeletal animation as an action: on whatever node it runs, the skeleton appears as a child, plays and leaves.
// Each action has one skeleton, so it serves one node at a time.
namespace vuro::SpineAnimate {

inline constexpr char mCheckTimerKey[] = "SpineAnimate_checkAction";

struct Parameters {
    std::string jsonPath, atlasPath, actionName;
    double duration = 0;  // of one play at speed 1
    float rotation = 0;
    Vec2 pos;  // multiplied by the scale
    double aniSpeed = 1;
    float aniScale = 1;
    int loopNum = 1;  // 0 or less: endless
    std::string name;
    double totalDuration = 0;  // above 0: the action's length, whatever is played
};

// Factors on the values of the table's row; those not above 0 are left out.
struct Variation {
    double speed = 1;
    float scale = 1;
    int loops = 1;
    int faceDir = 7;
};

struct Animate {
    Action action;
    double duration;  // of one play
    std::vector<double> attackTimes;
};

// Nothing when there is no such row or skeleton.
std::optional<Animate> createAnimateWithId(int64_t id, const Variation& variation = {});
std::optional<Action> createAnimate(const Parameters& parameters);
Ref<KMAnimationSpine> createSpine(std::string_view path, std::string_view atlasPath);

void setSpineSpriteActionInfo(KMAnimationSpine& skeleton, std::string_view name, int plays = 1);
void setSpineSpriteSpeed(KMAnimationSpine& skeleton, double speed);

// Keeps the skeleton while the action lives, then takes it off its parent: a stopped action can't do that itself.
void addCheckAction(std::weak_ptr<const void> action, Ref<KMAnimationSpine> skeleton);
void onTimerCheckActions();

}  // namespace vuro::SpineAnimate
