// Friends and their groups.

#include "server/features/Friends.h"

#include "base/Text.h"
#include "base/Utf8.h"
#include "core/constants/Social.h"
#include "core/func/RichEscape.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/chat/Chat.h"
#include "server/features/guild/Guilds.h"

namespace vuro::server {

namespace {

constexpr size_t kMostInvitations = 50, kLongestGroupName = 10;
constexpr int kGroups = 4;
enum GroupRequest { kMove = 1, kName = 2, kAskNames = 3, kDropName = 4 };

FriendBook& bookOf(Role& role) { return role.state<FriendBook>(); }

bool isOnline(Server& server, const Role& role) {
    const Player* player = server.world.find(role.charid);
    return player && !player->departs;
}

void tell(Server& server, const Role& role, std::string_view fn, const Value& data) {
    if (const Player* player = server.world.find(role.charid)) player->script(fn, data);
}

Value recordOf(Server& server, const Role& role, const Friendship& friendship = {}) {
    const Guild* guild = guildOf(server, role);
    return Value::table({{"1", role.name},
                         {"2", role.job},
                         {"3", role.charid},
                         {"4", role.level},
                         {"5", guild ? guild->name : ""},
                         {"6", role.body()},
                         {"7", role.head},
                         {"8", friendship.since},
                         {"9", isOnline(server, role) ? 1 : 0},
                         {"12", friendship.degree},
                         {"13", g_FRIEND_PUTONG_TYPE},
                         {"14", friendship.group}});
}

Value byId(const Role& role, Value record) { return Value::table({{std::to_string(role.charid), std::move(record)}}); }

void sendFriends(Player& player) {
    Value friends = Value::table();
    for (const auto& [charid, friendship] : friendsOf(player.role)) {
        if (const Role* other = player.server.accounts.findRole(charid))
            friends.set(std::to_string(charid), recordOf(player.server, *other, friendship));
    }
    player.script("s2c_addFriend", friends);
}

// The client marks them as new each time.
void sendInvitations(Player& player) {
    Value invitations = Value::table();
    for (const int64_t charid : bookOf(player.role).invitedBy) {
        if (const Role* other = player.server.accounts.findRole(charid))
            invitations.set(std::to_string(charid), recordOf(player.server, *other));
    }
    if (!invitations.empty()) player.script("s2c_inviteFriend", invitations);
}

void befriend(Player& player, Role& other) {
    for (const auto& [one, partner] : {std::pair(&player.role, &other), std::pair(&other, &player.role)}) {
        bookOf(*one).invitedBy.erase(partner->charid);
        bookOf(*one).friends[partner->charid] = {.since = wallSeconds()};
        if (const Player* told = player.server.world.find(one->charid))
            told->notice("你与" + escapeRichText(partner->name) + "成为了好友");
    }
}

std::string_view objectionToFriendship(const Player& player, const Role* other, int64_t charid) {
    if (!other && charid >= GuildMember::kFirstStandIn) return "对方一心修行，暂不结交好友";
    if (!other || other->serverid != player.role.serverid) return "没有这个玩家";
    if (other == &player.role) return "不能加自己为好友";
    if (friendsOf(player.role).contains(charid)) return "对方已经是你的好友";
    if (friendsOf(player.role).size() >= kMostFriends) return "你的好友已满";
    return friendsOf(*other).size() >= kMostFriends ? "对方的好友已满" : "";
}

// Two who have asked each other are friends.
void onAdd(Player& player, const Value& request) {
    const int64_t charid = request[g_FriendCharIdKey].toInt64();
    Role* other = player.server.accounts.findRole(charid);
    if (refuse(player, objectionToFriendship(player, other, charid))) return;
    if (bookOf(player.role).invitedBy.contains(charid)) return befriend(player, *other);

    auto& invitedBy = bookOf(*other).invitedBy;
    if (invitedBy.size() >= kMostInvitations) return player.notice("对方的好友申请已满");
    player.notice("已发出好友申请，等待对方回应");
    if (invitedBy.insert(player.role.charid).second)
        tell(player.server, *other, "s2c_inviteFriend", byId(player.role, recordOf(player.server, player.role)));
}

void onReject(Player& player, const Value& request) {
    bookOf(player.role).invitedBy.erase(request[g_FriendCharIdKey].toInt64());
}

void onDelete(Player& player, const Value& request) {
    Role* other = player.server.accounts.findRole(request[g_FriendCharIdKey].toInt64());
    if (!other || !friendsOf(player.role).contains(other->charid)) return player.notice("对方不是你的好友");
    for (const auto& [one, partner] : {std::pair(&player.role, other), std::pair(other, &player.role)}) {
        bookOf(*one).friends.erase(partner->charid);
        tell(player.server, *one, "s2c_delFriend", Value::table({{"3", partner->charid}}));
    }
}

void moveToGroup(Player& player, int64_t charid, int group) {
    const Role* other = player.server.accounts.findRole(charid);
    if (!other || !friendsOf(player.role).contains(charid)) return player.notice("对方不是你的好友");
    bookOf(player.role).friends[charid].group = group;
}

bool isGroupName(const std::string& name) {
    return utf8::length(name) <= kLongestGroupName && !trim(name).empty() && cleaned(name) == name;
}

void onGroup(Player& player, const Value& request) {
    FriendBook& book = bookOf(player.role);
    const int code = request["code"].toInt(), group = request["group"].toInt();
    if (code != kAskNames && (group < (code == kMove ? 0 : 1) || group > kGroups)) return player.notice("没有这个分组");
    if (code == kMove) return moveToGroup(player, request["charid"].toInt64(), group);
    if (code == kName) {
        if (!isGroupName(request["name"].toText())) return player.notice("不能使用这个分组名");
        book.groupNames[group] = request["name"].toText();
    } else if (code == kDropName) {
        book.groupNames.erase(group);
        for (const auto& [charid, friendship] : book.friends) {
            if (friendship.group == group) moveToGroup(player, charid, 0);
        }
    }
    player.script("S120", toSaved(book.groupNames));
}

void describe(const Role& viewer, const Role& role, Value& card) {
    if (const Friendship* friendship = findValue(friendsOf(viewer), role.charid))
        card.set("fdegree", friendship->degree).set("ftype", g_FRIEND_PUTONG_TYPE);
}

}  // namespace

const std::map<int64_t, Friendship>& friendsOf(const Role& role) { return role.state<FriendBook>().friends; }

void deepenFriendship(Player& player, Role& other) {
    if (Friendship* friendship = findValue(bookOf(player.role).friends, other.charid)) ++friendship->degree;
}

void registerFriends(Server& server) {
    server.onScript("c2s_addFriend", onAdd);
    server.onScript("c2s_inviteFriend", onAdd);
    server.onScript("c2s_rejectFriend", onReject);
    server.onScript("c2s_delFriend", onDelete);
    server.onScript("c2s_friend_group", onGroup);
    server.publish(sendFriends, "c2s_getFriendList");
    server.playerReady.connect(sendInvitations);
    chatEvents(server).describingCard.connect(describe);
}

}  // namespace vuro::server
