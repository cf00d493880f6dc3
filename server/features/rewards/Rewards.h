#pragma once

#include "server/Goods.h"

// What the pages of this folder share.
namespace vuro::server {

class Player;

void showLimitedPacks(Player& player);  // opens their page

ItemAmount wordOfSignIn(int day);  // the word collection lives on what signing in yields

}  // namespace vuro::server
