#pragma once

#include "server/features/tasks/Ledger.h"

// What a task pays, and how it is told to the client.
namespace vuro::server::tasks {

inline constexpr int kWellPaidErrands = 20;  // a day, after the main story

int errandsToday(const Role& role);
Goods rewardOf(const Role& role, const Plan& plan);

void sendTask(const Player& player, const Plan& plan, bool actAtOnce = false);
void sendRewardNotice(const Player& player, const Goods& reward);
void sendHeadMarks(const Player& player);

int dueNpcOf(const Player& player, const Plan& held);  // whom the player has to see next; 0: nobody

}  // namespace vuro::server::tasks
