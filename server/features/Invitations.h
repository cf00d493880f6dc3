#pragma once

#include <functional>
#include <optional>

#include "server/Player.h"

// What one player asks another: at most once at a time, never in a fight, and not again for a while after a refusal.
namespace vuro::server {

enum class Invitation { Duel, Team, Ride };

// False when the other can't be asked now. The inviter is told either way. `details` come back with the answer; `ask`
// sends the question, and again when the other comes back from a lost link.
bool invite(const Player& inviter, const Player& other, Invitation kind, Value details = {},
            std::function<void(const Player&)> ask = {});
// Nothing, and a notice to who accepts, when that invitation has ended.
std::optional<Value> answerInvitation(const Player& invited, int64_t inviter, Invitation kind, bool accepts);
double refusedFor(const Player& inviter, const Player& other, Invitation kind);  // seconds; 0: he may be asked

}  // namespace vuro::server
