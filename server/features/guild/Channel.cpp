// The guild in the chat: its channel, and its share of the player cards.
#include "server/Server.h"
#include "server/features/chat/Chat.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

std::optional<std::vector<Player*>> audienceOf(Player& speaker, int64_t) {
    if (const Guild* guild = guildOf(speaker.server, speaker.role)) return onlineMembers(speaker.server, *guild);
    speaker.notice("请先加入帮派才能进行帮派聊天");
    return std::nullopt;
}

void addMembership(Value& card, const Guild& guild, const GuildMember& member) {
    card.set("fctid", guild.id).set("fct", guild.name).set("fpos", member.post);
}

void describeStandIn(Server& server, const Role& viewer, int64_t charid, Value& card) {
    Guild* guild = guildOf(server, viewer);
    const GuildMember* member = guild ? guild->member(charid) : nullptr;
    if (!member) return;
    card = Value::table({{"cid", charid},
                         {"name", member->name},
                         {"level", member->level},
                         {"job", member->job},
                         {"hd", member->head}});
    addMembership(card, *guild, *member);
}

}  // namespace

void registerGuildChannel(Server& server) {
    setChatAudience(server, ChatChannel::Guild, audienceOf);
    chatEvents(server).describingStandIn.connect(std::bind_front(describeStandIn, std::ref(server)));
    chatEvents(server).describingCard.connect([&server](const Role&, const Role& role, Value& card) {
        if (Guild* guild = guildOf(server, role)) addMembership(card, *guild, *guild->member(role.charid));
    });
}

}  // namespace vuro::server
