// Red packets: gold that a member hands out, shared among the first who grab.
#include <algorithm>
#include <ranges>

#include "base/Random.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "config/social/HongBaoConf.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/chat/Chat.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr int kMostOfGuild = 50;
constexpr size_t kRecordsKept = 20, kLongestWish = 20;
constexpr int kTreat = 25, kTreatShares = 5;
constexpr std::string_view kWish = "恭喜发财，大吉大利！";

struct Share {
    int64_t charid = 0;
    std::string name;
    int64_t amount = 0;
    SAVED_FIELDS(charid, name, amount)
};

struct Packet {
    int64_t id = 0, guildId = 0, sentAt = 0;
    GuildMember sender;
    std::string wish;
    int64_t money = 0;
    int count = 0;
    std::vector<Share> shares;
    bool isDonation = false;  // its giver has been rewarded for all of it
    SAVED_FIELDS(id, guildId, sentAt, sender, wish, money, count, shares, isDonation)

    bool isUsedUp() const { return std::ssize(shares) >= count; }
    bool isOpenTo(int64_t charid) const {
        return !isUsedUp() && sender.id != charid && std::ranges::count(shares, charid, &Share::charid) == 0;
    }
    int64_t left() const {
        int64_t gold = money;
        for (const Share& share : shares) gold -= share.amount;
        return gold;
    }
    int64_t cut() const;
};

struct Packets {
    std::deque<Packet> all;  // the newest first
    int64_t nextId = 1;
    std::map<int64_t, std::string> treatedOn;  // the day on which a stand-in last handed one out, by guild
    SAVED_AS("guildPackets", all, nextId, treatedOn)
};

struct PacketRecord {
    int64_t time = 0;
    std::string sender;
    int64_t amount = 0;
    SAVED_FIELDS(time, sender, amount)
};
struct PacketRecords {
    std::deque<PacketRecord> sent, grabbed;  // the newest first
    SAVED_AS("packetRecords", sent, grabbed)
};

void keep(std::deque<PacketRecord>& records, PacketRecord record) {
    records.push_front(std::move(record));
    if (records.size() > kRecordsKept) records.pop_back();
}

// Each gets at least one gold, and at most twice the average of what is left.
int64_t Packet::cut() const {
    const int64_t gold = left(), takers = count - std::ssize(shares);
    if (takers == 1) return gold;
    return Random::between(1, static_cast<int>(std::max<int64_t>(1, std::min(2 * gold / takers, gold - takers + 1))));
}

// The guild's members lose their buttons for it, and what nobody has grabbed goes back to the sender.
void close(Server& server, std::deque<Packet>::const_iterator closed) {
    auto& all = server.state<Packets>().all;
    const Packet packet = *closed;
    all.erase(closed);
    if (const Guild* guild = findGuild(server, packet.guildId)) tellGuild(server, *guild, "S155", packet.id);
    Role* sender = server.accounts.findRole(packet.sender.id);
    if (!sender || packet.left() == 0 || packet.isDonation) return;
    sendMail(server, *sender,
             {.title = "红包退回",
              .content = valueToString("你发的红包还有", packet.left(), "元宝没人领取，现在退还给你。"),
              .goods = Goods::coin(g_COINS_COIN, packet.left())});
}

void closeOld(Server& server) {
    const auto& all = server.state<Packets>().all;
    while (!all.empty() && hasCome(all.back().sentAt + kDay, kDay)) close(server, std::prev(all.end()));
}

Packet* find(Server& server, const Guild& guild, int64_t id) {
    Packet* packet = findEntry(server.state<Packets>().all, id, &Packet::id);
    return packet && packet->guildId == guild.id ? packet : nullptr;
}

Value wire(const Packet& packet) {
    return Value::table({{"7", packet.id},
                         {"4", packet.wish},
                         {"3", packet.sender.name},
                         {"2", packet.sender.id},
                         {"15", packet.sender.job},
                         {"14", packet.sender.head}});
}

// The stand-ins who are online are quick, but leave a share to every player.
void letStandInsGrab(Packet& packet, const Guild& guild, int64_t sharesLeft) {
    for (const GuildMember& member : guild.members) {
        if (packet.count - std::ssize(packet.shares) <= sharesLeft) return;
        if (member.isStandIn() && member.standInOnline && packet.isOpenTo(member.id))
            packet.shares.push_back({member.id, member.name, packet.cut()});
    }
}

void handOut(Server& server, const Guild& guild, Packet packet) {
    Packets& packets = server.state<Packets>();
    packet.id = packets.nextId++;
    packet.guildId = guild.id;
    packet.sentAt = wallSeconds();
    const std::vector<Player*> online = onlineMembers(server, guild);
    letStandInsGrab(packet, guild, std::ranges::count_if(online, [&](const Player* player) {
                        return player->role.charid != packet.sender.id;
                    }));
    for (const Player* player : online) {
        Value announced = wire(packet);
        if (!packet.isOpenTo(player->role.charid)) announced.set("50", 1);
        player->script("S150", announced);
    }
    packets.all.push_front(std::move(packet));
    if (std::ranges::count(packets.all, guild.id, &Packet::guildId) <= kMostOfGuild) return;
    const auto oldest = std::ranges::find(packets.all | std::views::reverse, guild.id, &Packet::guildId);
    close(server, std::prev(oldest.base()));
}

// Once a day, so that one player alone has something to grab.
void letStandInTreat(Server& server, const Guild& guild) {
    std::string& treatedOn = server.state<Packets>().treatedOn[guild.id];
    const auto host = std::ranges::find_if(
        guild.members, [](const GuildMember& member) { return member.isStandIn() && member.standInOnline; });
    if (host == guild.members.end() || !isNewDay(treatedOn)) return;
    handOut(server, guild, {.sender = *host, .wish = "大家辛苦了，喝杯茶！", .money = kTreat, .count = kTreatShares});
}

// What `recordOf` makes of those that he can grab.
Value listOpen(Player& player, const Guild& guild, Value (*recordOf)(const Packet&)) {
    return listOf(player.server.state<Packets>().all, [&](const Packet& packet) {
        return packet.guildId == guild.id && packet.isOpenTo(player.role.charid) ? recordOf(packet) : Value();
    });
}

void sendOpen(Player& player) {
    const Guild* guild = guildOf(player.server, player.role);
    if (!guild) return;
    letStandInTreat(player.server, *guild);
    player.script("S151", listOpen(player, *guild, [](const Packet& packet) { return Value(packet.id); }));
}

void onSend(Player& player, Guild& guild, const Value& request) {
    const HongBaoConf::Row* row = HongBaoConf::getInfo(request["type"].toInt(), 0);
    if (!row) return player.notice("没有这种红包");
    if (!pay(player, Goods::coin(g_COINS_COIN, row->costvalue))) return;
    const std::string wish = cleaned(utf8::firstCharacters(request["msg"].toText(), kLongestWish));
    handOutPacket(player, guild, row->costvalue, row->playercount, std::string(trim(wish).empty() ? kWish : wish));
}

void onList(Player& player, Guild& guild, const Value&) { player.script("S154", listOpen(player, guild, wire)); }

void onGrab(Player& player, Guild& guild, const Value& request) {
    const int64_t id = request["id"].toInt64(), charid = player.role.charid;
    Packet* packet = find(player.server, guild, id);
    if (!packet || !packet->isOpenTo(charid)) {
        const std::string_view reason = !packet                       ? "红包已过期"
                                        : packet->sender.id == charid ? "自己的红包，留给帮里的兄弟吧"
                                        : packet->isUsedUp()          ? "手慢了，红包派完了"
                                                                      : "你已经抢过这个红包了";
        return player.script("S158", Value::table({{"2", id}, {"5", reason}}));
    }
    const int64_t amount = packet->cut();
    if (!grant(player, Goods::coin(g_COINS_COIN, amount))) return;
    packet->shares.push_back({charid, player.role.name, amount});
    keep(player.role.state<PacketRecords>().grabbed, {wallSeconds(), packet->sender.name, amount});
    player.script("S157", Value::table({{"2", id}, {"3", packet->sender.name}, {"5", amount}}));
    if (packet->isUsedUp()) tellGuild(player.server, guild, "S155", id);
}

void onDetails(Player& player, Guild& guild, const Value& request) {
    const Packet* packet = find(player.server, guild, request["id"].toInt64());
    if (!packet) return player.script("S156", 0);
    Value shares = Value::list();
    for (const Share& share : packet->shares) shares.append(Value::list({share.name, share.amount}));
    player.script("S156", wire(*packet).set("5", packet->money).set("6", packet->count).set("20", shares));
}

void onRecords(Player& player, Guild&, const Value& request) {
    const PacketRecords& records = player.role.state<PacketRecords>();
    const bool sent = request["type"].toInt() == 1;
    Value rows = Value::list();
    for (const PacketRecord& record : sent ? records.sent : records.grabbed)
        rows.append(Value::list({record.time, record.sender, record.amount}));
    player.script(sent ? "S152" : "S153", rows);
}

}  // namespace

// Each share is one gold at least.
void handOutPacket(Player& player, const Guild& guild, int64_t gold, int shares, std::string wish, bool isDonation) {
    shares = int(std::min<int64_t>(shares, gold));
    keep(player.role.state<PacketRecords>().sent, {wallSeconds(), player.role.name, gold});
    handOut(player.server, guild,
            {.sender = memberFor(player.role),
             .wish = std::move(wish),
             .money = gold,
             .count = shares,
             .isDonation = isDonation});
}

void registerGuildPackets(Server& server) {
    onGuildScript(server, "c2s_hongbao_send", onSend);
    onGuildQuery(server, "c2s_hongbao_list", onList);
    onGuildScript(server, "c2s_hongbao_grab", onGrab);
    onGuildScript(server, "c2s_hongbao_info", onDetails);
    onGuildScript(server, "c2s_hongbao_log", onRecords);
    server.ticked.connect([&server] { closeOld(server); });
    server.publish(sendOpen);
}

}  // namespace vuro::server
