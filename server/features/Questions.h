#pragma once

#include <functional>
#include <string>

#include "server/Player.h"

namespace vuro::server {

struct Question {
    std::string text;
    int seconds = 0;  // of the count-down; 0: none
    bool yesWhenTimeIsUp = false;
    std::string about = {};  // for `withdraw`; a later one about the same takes its place
};

// Opens a confirm dialog. The answer comes at most once.
void ask(Player& player, const Question& question, std::function<void(Player&, bool yes)> answered);
// What can't be answered any more. What another player asks is about "player" and his character id.
void withdraw(const Player& player, std::string_view about);

// The tap that asked for it may have been the second half of a double one.
void askToSpend(Player& player, int gold, std::string_view forWhat, std::function<void(Player&)> serve);

// News that waits until the player has read what is before him, as the verdict of a fight.
void inform(Player& player, std::string_view text);

// Whether to do after a won fight what leads to the next of that activity. Who ticks the box isn't asked again before
// his next login: he fights on until he loses, flees or has done all.
void askToGoOn(Player& player, int activityId, std::string_view result, std::function<void(Player&)> next);

}  // namespace vuro::server
