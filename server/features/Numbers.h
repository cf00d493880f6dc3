#pragma once

#include "server/Player.h"

// Paying and granting (Goods.h) send what they change; a feature that changes a number otherwise sends it with these.
namespace vuro::server {

void sendCoins(const Player& player);
void sendExperience(const Player& player);
void sendEnergy(const Player& player);
void sendVip(const Player& player);
void sendAbility(const Player& player);

std::string today();  // for what is counted by the day

}  // namespace vuro::server
