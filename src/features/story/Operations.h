#pragma once

#include <span>

#include "features/story/StageSet.h"

// What the steps of a story can do.
namespace vuro::stage {

// Seconds until the next step: with 0 it comes in the next frame, with nothing at once.
using Wait = std::optional<double>;

// A step whose actor or operation doesn't exist is logged, and takes no time.
Wait runAction(StageSet& set, const StoryStep& step);

void applyShape(BaseObject& figure, const StoryActor& look);
void askForPlace(int mapId, Vec2 cell);  // the server puts the player's real character there

template <class Target>
struct Operation {
    std::string_view name;
    Wait (*run)(StageSet&, Target&, const StoryStep&);
};
std::span<const Operation<BaseObject>> actorOperations();
std::span<const Operation<Node>> pictureOperations();

void playPath(const StoryStep& step);  // as music and as a sound

}  // namespace vuro::stage
