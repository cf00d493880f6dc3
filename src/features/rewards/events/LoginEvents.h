#pragma once

#include <string>

#include "model/rewards/RewardItem.h"

namespace vuro {

// A reward for logging in while the event runs.
struct LoginEvent {
    int64_t id = 0, end = 0;
    bool open = false;
    std::string name, description;
    int npcPicture = 1;
    RewardItems items;
    ClaimState state = ClaimState::NotReached;

    static LoginEvent from(const Value& record);
};

namespace LoginEvents {

const LoginEvent* find(int64_t id);
void store(const LoginEvent& event);  // with its entry and its home shortcut
void end(int64_t id);                 // both go
void reset();

}  // namespace LoginEvents

}  // namespace vuro
