#pragma once

#include <map>
#include <set>
#include <string>

#include "server/Saved.h"

namespace vuro::server {

class Player;
struct Role;

struct Friendship {
    int group = 0;
    int degree = 0;  // the fights won together
    int64_t since = 0;
    SAVED_FIELDS(group, degree, since)
};

struct FriendBook {
    std::map<int64_t, Friendship> friends;  // by character id
    std::set<int64_t> invitedBy;
    std::map<int, std::string> groupNames;
    SAVED_AS("friends", friends, invitedBy, groupNames)
};

const std::map<int64_t, Friendship>& friendsOf(const Role& role);
// By one degree, on the player's side; nothing unless they are friends.
void deepenFriendship(Player& player, Role& other);

}  // namespace vuro::server
