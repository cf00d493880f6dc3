#pragma once

// The parts of this folder, one for each family of gifts.
namespace vuro::server {

class Server;

void registerGrowthFund(Server& server);
void registerGiftCodes(Server& server);
void registerDailyGifts(Server& server);
void registerLimitedGoods(Server& server);
void registerOnlineGifts(Server& server);
void registerFestivalGifts(Server& server);

}  // namespace vuro::server
