#pragma once

#include <string>

#include "server/Goods.h"

namespace vuro::server {

class Server;

struct Mail {
    std::string title;
    std::string content;  // markup: escape what a player has typed
    Goods goods;          // the attachment
    std::string sender = "系统";
    SAVED_FIELDS(title, content, goods, sender)
};

// The role need not be in the world. A mail with an attachment is kept until that is claimed.
//
//     sendMail(server, role, {"比武奖励", "你在本周比武中位列第一。", Goods::item(301, 5)});
void sendMail(Server& server, Role& role, Mail mail);

// How a prize reaches its winner: it goes into the bag, and comes as this mail when that has no room or he has left the
// world. Coins and experience wait for no room. Answers it as he has got it, with coins in place of currency items.
Goods deliver(Server& server, Role& role, Mail prize);

}  // namespace vuro::server
