// Relays what players say. No markup of a client is passed on: each line is taken apart and written anew.

#include <deque>
#include <map>

#include "base/Clock.h"
#include "base/Seconds.h"
#include "base/Text.h"
#include "base/Utf8.h"
#include "config/guide/FunOpenTipsConf.h"
#include "config/rewards/OtherKindsConf.h"
#include "config/words/FilterFontConf.h"
#include "core/constants/Chat.h"
#include "core/constants/Items.h"
#include "core/func/RichEscape.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/chat/Parts.h"

namespace vuro::server {

namespace {

constexpr size_t kLongestRequest = 2000;  // bytes, links included
constexpr size_t kMostCharacters = 300;   // masks make a line longer than it was typed
constexpr size_t kLongestName = 12;
constexpr int kMostLinks = 8;
constexpr int kOffencesBeforeMute = 3;
constexpr double kOffenceSeconds = 600, kMuteSeconds = 300;

// The pauses are a little shorter than the client's, whose requests may be held up on their way.
struct Rule {
    ChatChannel channel;
    int gate;  // row of OtherKindsConf; 0: none
    double pause;
    std::optional<double> voicePause;
    std::string_view unheard;  // the refusal while no feature names the readers
};
constexpr Rule kRules[] = {
    {ChatChannel::World, OtherKindsConf::kWorldChatGate, 40, 30},
    {ChatChannel::Job, OtherKindsConf::kJobChatGate, 25},
    {ChatChannel::Nearby, OtherKindsConf::kLocalChatGate, 0.3},
    {ChatChannel::Guild, 0, 0.3, 0.3, "请先加入帮派才能进行帮派聊天"},
    {ChatChannel::Team, 0, 0.3, 0.3, "未加入队伍不能在此频道发言"},
    {ChatChannel::Friend, 0, 0.3, 0.3, "对方不在线"},
};

struct Relay {
    std::map<ChatChannel, ChatAudience> audiences;
    std::map<std::tuple<int64_t, ChatChannel, bool>, double> lastSaid;  // by character, channel and "is voice"
    std::map<int64_t, std::deque<double>> offences;                     // when banned words were typed, by character
    std::map<int64_t, double> mutedUntil;
};

// Of the words that the filter masks, quotes and the percent sign come last; they offend nobody.
bool isOffensive(std::string_view typed) {
    const auto word = FilterFontConf::checkFilterByWordEx(typed);
    return word && word->size() > 1;
}

// Banned words are masked in what others read, but whoever keeps typing them is muted for a while.
bool isMuted(Player& speaker, const std::string& typed) {
    Relay& relay = speaker.server.service<Relay>();
    const double now = Clock::monotonic();
    double& until = relay.mutedUntil[speaker.role.charid];
    if (now >= until && isOffensive(typed)) {
        std::deque<double>& offences = relay.offences[speaker.role.charid];
        std::erase_if(offences, [now](double then) { return now - then > kOffenceSeconds; });
        offences.push_back(now);
        if (offences.size() >= kOffencesBeforeMute) {
            offences.clear();
            until = now + kMuteSeconds;
            speaker.send(S2C_GM_MSG, Value::table({{"1", "你多次使用不当言辞，已被禁言。请文明聊天。"}}));
        }
    }
    if (now >= until) return false;
    speaker.script("forbid", Value::table({{"time", begunSeconds(until - now)}}));
    return true;
}

std::string rewritten(Player& speaker, std::string_view text, bool mayMention) {
    std::string line;
    if (const auto name = takeMention(text); name && mayMention)
        line = mentionMark(cleaned(utf8::firstCharacters(*name, kLongestName)));

    size_t room = kMostCharacters;
    std::string words;
    const auto flush = [&] {
        const std::string clean = cleaned(std::exchange(words, {}));
        const std::string_view fitting = utf8::firstCharacters(clean, room);
        room -= utf8::length(fitting);
        line += escapeChatText(fitting);
    };
    for (int links = 0; !text.empty();) {
        const auto claimed = ChatShowRecord::take(text);
        if (!claimed) {
            words += text.front();
            text.remove_prefix(1);
        } else if (const auto shown = links < kMostLinks ? putOnShow(speaker, *claimed) : std::nullopt) {
            flush();
            line += shown->link();
            ++links;
        } else {
            words += claimed->marker();
        }
    }
    flush();
    // What was typed must not pass for a recording.
    return VoiceText::read(line) ? " " + line : line;
}

std::optional<std::vector<Player*>> readersOf(Player& speaker, const Rule& rule, int64_t partner) {
    if (rule.channel == ChatChannel::Nearby) return speaker.server.world.onlookers(speaker);
    if (rule.unheard.empty()) {
        std::vector<Player*> readers = playersOnServerOf(speaker);
        const auto classOf = [](const Player* player) { return (player->role.job + 1) / 2; };
        if (rule.channel == ChatChannel::Job)
            std::erase_if(readers, [&](const Player* reader) { return classOf(reader) != classOf(&speaker); });
        return readers;
    }
    if (const ChatAudience* audience = findValue(speaker.server.service<Relay>().audiences, rule.channel))
        return (*audience)(speaker, partner);
    speaker.notice(rule.unheard);
    return std::nullopt;
}

void publish(Player& speaker, std::vector<Player*> readers, const Value& line) {
    if (std::ranges::count(readers, &speaker) == 0) readers.push_back(&speaker);
    sendChat(readers, line);
    chatEvents(speaker.server).said(speaker, line);
}

void shout(Player& speaker, std::string_view text) {
    const auto& [level, refusal] = FunOpenTipsConf::kLoudspeaker;
    if (speaker.role.level < level) return speaker.notice(refusal);
    if (!pay(speaker, Goods::item(g_ITEM_XIAO_LA_BA))) return;
    Value line = chatLine(ChatChannel::World, speaker.role, rewritten(speaker, text, false));
    publish(speaker, playersOnServerOf(speaker), line.set("wintype", wintype_daLaBa));
}

void onSay(Player& speaker, const Value& request) {
    const std::string text = utf8::visible(request["msg"].toText());
    if (trim(text).empty()) return;
    if (text.size() > kLongestRequest) return speaker.notice("聊天内容过长，请重新输入");
    if (isMuted(speaker, request["nf_msg"].toText())) return;
    if (request["lb"].toInt() == 1) return shout(speaker, text);

    const Rule* rule = std::ranges::find(kRules, ChatChannel(request["type"].toInt()), &Rule::channel);
    if (rule == std::end(kRules)) return speaker.notice("该频道不能发言");
    auto voice = request.has("talk") ? VoiceText::read(text) : std::nullopt;
    if (request.has("talk") && !(voice && rule->voicePause)) return speaker.notice("该频道无法进行语音聊天");
    if (const auto refusal = OtherKindsConf::refusalAt(rule->gate, speaker.role.level)) return speaker.notice(*refusal);

    auto& lastSaid = speaker.server.service<Relay>().lastSaid;
    const std::tuple key(speaker.role.charid, rule->channel, voice.has_value());
    if (lastSaid.contains(key) && Clock::monotonic() - lastSaid[key] < (voice ? *rule->voicePause : rule->pause))
        return speaker.notice("请不要说话太快");
    const int64_t partner = request["id"].toInt64();
    auto readers = readersOf(speaker, *rule, partner);
    if (!readers) return;
    if (voice && rule->channel == ChatChannel::World &&
        !pay(speaker, Goods::coin(g_COINS_MONEY, OtherKindsConf::kWorldVoicePrice)))
        return;
    lastSaid[key] = Clock::monotonic();

    if (voice) voice->words = cleaned(utf8::firstCharacters(voice->words, kMostCharacters));
    const bool mayMention = rule->channel == ChatChannel::Guild || rule->channel == ChatChannel::Team;
    Value line = chatLine(rule->channel, speaker.role, voice ? voice->text() : rewritten(speaker, text, mayMention));
    if (rule->channel == ChatChannel::Friend)
        line.set("to", partner).set("time", static_cast<int64_t>(Clock::wall() * 1000));
    // The sender of a friend's voice line has filed it himself.
    if (voice && rule->channel == ChatChannel::Friend) {
        std::erase(*readers, &speaker);
        sendChat(*readers, line);
        return chatEvents(speaker.server).said(speaker, line);
    }
    publish(speaker, std::move(*readers), line);
}

void onPlayerCard(Player& viewer, const Value& request) {
    const Role* role = viewer.server.accounts.findRole(request["cid"].toInt64());
    Value standIn;
    if (!role) chatEvents(viewer.server).describingStandIn(viewer.role, request["cid"].toInt64(), standIn);
    if (standIn.isTable()) return viewer.send(S2C_PLAYER_CARD, standIn.set("ui", request["ui"].toInt()));
    if (!role || role->serverid != viewer.role.serverid) return viewer.notice("没有这个玩家");
    Value card = Value::table({{"cid", role->charid},
                               {"name", role->name},
                               {"level", role->level},
                               {"body", role->body()},
                               {"job", role->job},
                               {"degree", attributesOf(viewer.server, *role).degree()},
                               {"vip", role->vip},
                               {"hd", role->head},
                               {"ui", request["ui"].toInt()}});
    chatEvents(viewer.server).describingCard(viewer.role, *role, card);
    viewer.send(S2C_PLAYER_CARD, card);
}

}  // namespace

void setChatAudience(Server& server, ChatChannel channel, ChatAudience audience) {
    server.service<Relay>().audiences[channel] = std::move(audience);
}

std::string cleaned(std::string_view words) {
    std::string line = utf8::repaired(words);
    std::erase_if(line, [](unsigned char byte) { return byte < ' '; });
    return FilterFontConf::replaceFilterByWordEx(line);
}

ChatEvents& chatEvents(Server& server) { return server.service<ChatEvents>(); }

Value chatLine(ChatChannel channel, const Role& speaker, std::string_view markup) {
    const Value info = Value::table({{"id", speaker.charid},
                                     {"name", speaker.name},
                                     {"job", speaker.job},
                                     {"hd", speaker.head},
                                     {"level", speaker.level},
                                     {"qp", chatBubbleOf(speaker)}});
    return Value::table({{"type", channel}, {"wintype", wintype_win}, {"msg", markup}, {"info", info}});
}

Value systemLine(std::optional<ChatChannel> channel, std::string_view markup) {
    const Value type = channel ? Value(*channel) : Value("system");
    return Value::table({{"type", type}, {"wintype", wintype_win}, {"msg", markup}, {"sys", true}});
}

void sendChat(const std::vector<Player*>& readers, const Value& line) {
    for (const Player* reader : readers) reader->script("chatReceived", Value::table({{"msg", line}}));
}

void announce(const Player& player, std::string_view markup) {
    constexpr int kAcrossTheScreen = 1;
    for (const Player* reader : playersOnServerOf(player))
        reader->send(S2C_SYSTEM_MSG, Value::table({{"type", kAcrossTheScreen}, {"data", markup}}));
}

std::vector<Player*> playersOnServerOf(const Player& player) {
    std::vector<Player*> players = player.server.world.players();
    std::erase_if(players, [&](const Player* other) { return other->role.serverid != player.role.serverid; });
    return players;
}

void registerChat(Server& server) {
    server.onFrame(C2S_SAY, onSay);
    server.onFrame(C2S_PLAYER_CARD, onPlayerCard);
    server.onFrame(C2S_MSG_FUN,
                   [](Player& player, const Value& request) { chatEvents(player.server).callWanted(player, request); });
}

}  // namespace vuro::server
