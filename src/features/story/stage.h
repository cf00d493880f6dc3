#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "base/Color.h"
#include "base/Signal.h"

namespace vuro {

// From the start of a cut-scene, also while it waits for its map, to its end.
inline bool g_ShowStage = false;

// The cut-scene player: one story of res/stories at a time. See docs/stories.md.
namespace stage {

enum class End { Played = 1, Skipped = 2, CutOff };  // the last is offered again

inline constexpr double kMapWaitSeconds = 15;  // then a story whose map hasn't come is given up

// Ends the story that is showing and starts this one. False, with nothing changed, if its script is missing or damaged.
bool init(int64_t id);
int64_t idOf(std::string_view typed);  // digits only; any other text gives 0, which names no story
void close();                          // ends the story without waiting for its present step
void skip();                           // still tells the server where the story would have left the player
void finish(End code = End::Played);

int64_t stageId();   // 0 while none shows
int playIndex();     // of the present step, from 1; 0 before the first
bool isOffItsMap();  // it plays on a map from which others have taken the player away

struct Events {
    Signal<int64_t, std::optional<Color>> started;  // the story's id, and its extra colour for the bullet screen
    Signal<int64_t, End> ended;                     // the client is as it was before
};
Events& events();

}  // namespace stage

}  // namespace vuro
