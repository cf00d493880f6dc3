#pragma once

#include "engine/scene/Node.h"

// What takes the touches during a cut-scene.
namespace vuro::stage {

void blockTouches(Node& stageLayer);
void addSkipButton(Node& stageLayer, std::function<void()> onSkip);

}  // namespace vuro::stage
