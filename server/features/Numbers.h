#pragma once

#include "server/Player.h"

// A feature that changes a number of the role calls the function that sends it.
namespace vuro::server {

void sendCoins(const Player& player);
void sendExperience(const Player& player);
void sendEnergy(const Player& player);
void sendVip(const Player& player);
void sendAbility(const Player& player);

// Takes the price from the purse, or tells the player the refusal. The caller sends the coins.
bool pay(Player& player, int coin, int price, std::string_view refusal);

}  // namespace vuro::server
