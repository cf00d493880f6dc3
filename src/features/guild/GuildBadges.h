#pragma once

#include "base/Signal.h"

// The red dots of the guild window and of its button on the home screen.
namespace vuro::GuildBadges {

bool hasChallengePrize();
void FactionBtnRedCircle();  // after a change of anything that they stand for

inline Signal<> changed;

}  // namespace vuro::GuildBadges
