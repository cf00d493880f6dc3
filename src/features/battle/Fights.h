#pragma once

#include <cstdint>
#include <string_view>

#include "base/Signal.h"

namespace vuro {
struct BubbleChoice;
}

// What other features ask about fights and hear of them. The layers below the features have `fightState()`.
namespace vuro::Fights {

bool isShown();     // a fight of any kind is on screen
bool isTeaching();  // it runs without the server
int round();        // 0 before the first

void showChat(int64_t charId, std::string_view text, const BubbleChoice& bubble);  // over that player's fighter
void leave();  // on this side only, for the way back to the login

struct Events {
    Signal<> began;  // it clears the screen for itself; not again after a resynchronisation
    Signal<> ended;  // the map is back
};
Events& events();

}  // namespace vuro::Fights
