#pragma once

#include "server/Goods.h"

// The parts of this folder, one for each family of pages.
namespace vuro::server {

class Player;
class Server;

void registerSignIn(Server& server);
void registerNewcomerGifts(Server& server);
void registerRechargeEvents(Server& server);
void registerLimitedPacks(Server& server);
void registerCards(Server& server);
void registerLoginEvent(Server& server);
void registerWordEvent(Server& server);

void showLimitedPacks(Player& player);  // opens their page

ItemAmount wordOfSignIn(int day);  // the word collection lives on what signing in yields

// The sample events begin anew with every month.
struct EventMonth {
    std::string name;
    int64_t start = 0, end = 0;
};
EventMonth eventMonth();

}  // namespace vuro::server
