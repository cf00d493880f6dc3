#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "core/constants/Objects.h"
#include "engine/anim/KMAnimation.h"

// From a resource id to an action that plays it on a Sprite.
namespace vuro {

struct AnimationRequest {
    int64_t id = 1;
    int type = g_OBJECT_EFFECT;
    int status = g_OBJECTSTATUS_IDLE;
    std::optional<int> dir;
    double speed = 1;  // these two only count for skeletons
    int side = 0;

    int fileDirection() const;  // usually 6; an NPC has only 3 and 5
};

// Times are seconds. When nothing could be built, the action is empty and all numbers are 0.
struct AnimationResult {
    Action action;
    double totalTime = 0;
    int totalUnits = 0;
    double attackTime = 0;
    double attackGap = 0;             // from the first hit to the second, or to the end
    std::vector<FrameSet> frameSets;  // none for a skeleton
};

// The id's skeleton if it has one, else its frames.
AnimationResult ResCreate(const AnimationRequest& request);
// The id gives the time scale, and tells whether the file is to stay loaded.
std::optional<AnimationResult> ResCreateByPg2(int64_t id, std::string_view path);

// Multiplies each frame's delay.
double ResPg2GetTimeScale(int64_t id = 1);

// Files played in a battle stay loaded. This lets go of all of them, or of those that the current battle hasn't used.
void ResReleaseCache(bool all = false);
std::optional<double> resLastReleaseTime();  // by Clock::monotonic

void CheckEffectRetain(std::string_view path, int64_t id);

// The folder of an object type's files; empty for a type that has none.
std::string_view getPg2Path(int type);
bool isFigureType(int type);  // has a file for each status and direction
std::string pg2FileOf(const AnimationRequest& request);

}  // namespace vuro
