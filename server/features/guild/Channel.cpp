// The guild in the chat: its channel, and its share of the player cards.
#include <deque>

#include "base/Clock.h"
#include "core/constants/Chat.h"
#include "core/func/ChatLink.h"
#include "server/Server.h"
#include "server/features/chat/Chat.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

constexpr double kThinkingSeconds = 2;
constexpr std::string_view kAnswers[] = {"在呢，怎么啦？", "来了来了！", "刚祭完天，一会儿一起去打帮派BOSS？",
                                         "有事尽管说，都是自己人。"};

struct Answer {
    double due;
    int64_t guildId, speaker;
    std::string to;
};
struct Answers {
    std::deque<Answer> waiting;
};

std::optional<std::vector<Player*>> audienceOf(Player& speaker, int64_t) {
    if (const Guild* guild = guildOf(speaker.server, speaker.role)) return onlineMembers(speaker.server, *guild);
    speaker.notice("请先加入帮派才能进行帮派聊天");
    return std::nullopt;
}

// A stand-in who is mentioned answers in kind, so that one player alone is mentioned too.
void hear(const Player& speaker, const Value& line) {
    if (line["type"].toInt() != static_cast<int>(ChatChannel::Guild)) return;
    const std::string text = line["msg"].toText();
    std::string_view rest = text;
    const auto name = takeMention(rest);
    const Guild* guild = name ? guildOf(speaker.server, speaker.role) : nullptr;
    if (!guild) return;
    const auto named = std::ranges::find(guild->members, *name, &GuildMember::name);
    if (named != guild->members.end() && named->isStandIn() && named->standInOnline)
        speaker.server.service<Answers>().waiting.push_back(
            {Clock::monotonic() + kThinkingSeconds, guild->id, named->id, speaker.role.name});
}

void sendAnswers(Server& server) {
    std::deque<Answer>& waiting = server.service<Answers>().waiting;
    while (!waiting.empty() && waiting.front().due <= Clock::monotonic()) {
        const Answer answer = std::move(waiting.front());
        waiting.pop_front();
        Guild* guild = findGuild(server, answer.guildId);
        const GuildMember* speaker = guild ? guild->member(answer.speaker) : nullptr;
        if (!speaker) continue;
        const std::string_view words = kAnswers[static_cast<size_t>(speaker->id) % std::size(kAnswers)];
        sendChat(onlineMembers(server, *guild), Value::table({{"type", ChatChannel::Guild},
                                                              {"wintype", wintype_win},
                                                              {"msg", valueToString(mentionMark(answer.to), words)},
                                                              {"info", Value::table({{"id", speaker->id},
                                                                                     {"name", speaker->name},
                                                                                     {"job", speaker->job},
                                                                                     {"hd", speaker->head},
                                                                                     {"level", speaker->level}})}}));
    }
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
    chatEvents(server).said.connect(hear);
    server.ticked.connect([&server] { sendAnswers(server); });
    chatEvents(server).describingStandIn.connect(std::bind_front(describeStandIn, std::ref(server)));
    chatEvents(server).describingCard.connect([&server](const Role&, const Role& role, Value& card) {
        if (Guild* guild = guildOf(server, role)) addMembership(card, *guild, *guild->member(role.charid));
    });
}

}  // namespace vuro::server
