#pragma once

#include <cstdint>

// The parts of this folder, one for each family of gifts.
namespace vuro::server {

class Player;
class Server;

void registerGrowthFund(Server& server);
void registerGiftCodes(Server& server);
void registerDailyGifts(Server& server);
void registerLimitedGoods(Server& server);
void registerOnlineGifts(Server& server);
void registerFestivalGifts(Server& server);

void countOnlineTime(Player& player, int64_t seconds);

}  // namespace vuro::server
