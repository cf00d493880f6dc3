#include "features/friends/PrivateChats.h"

#include <algorithm>

#include "core/state/MyInfo.h"
#include "core/state/ServerClock.h"
#include "features/friends/FriendsContact.h"
#include "features/friends/KeptChats.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"

namespace vuro::PrivateChats {

namespace {

constexpr size_t kMostPartners = 50, kMostLines = 100;

int lastLineIndex = 0;  // the chat's own count starts anew at a relogin

std::deque<Conversation>& msgData() {
    static std::deque<Conversation> talks;
    static std::pair<int, int64_t> owner;
    const std::pair role(MyInfo.serverid, MyInfo.charid);
    if (std::exchange(owner, role) == role) return talks;
    talks = KeptChats::read();
    for (Conversation& talk : talks) {
        for (ChatMessage& line : talk.lines) line.msgIdx = ++lastLineIndex;
    }
    return talks;
}

auto placeOf(int64_t partner) {
    return std::ranges::find(msgData(), partner, [](const Conversation& one) { return one.partner.charid; });
}

Conversation& moveToFront(const FriendRecord& partner) {
    with(partner);
    const auto place = placeOf(partner.charid);
    std::rotate(msgData().begin(), place, place + 1);
    return msgData().front();
}

FriendRecord partnerOf(const ChatMessage& line, int64_t charId) {
    if (const FriendRecord* known = FriendData::getInstance().getFriendDataByCharId(charId)) return *known;
    if (!line.info || line.info->id != charId) return {.name = valueToString("侠士", charId), .charid = charId};
    return {.name = line.info->name, .job = line.info->job, .charid = charId, .hd = line.info->hd};
}

// The server sends a line again until it hears that it has been kept.
bool isKnown(const ChatMessage& line, int64_t charId) {
    const Conversation* talk = find(charId);
    return talk && std::ranges::any_of(talk->lines, [&](const ChatMessage& known) {
               return known.time == line.time && known.info && known.info->id == line.info->id;
           });
}

void confirm(const ChatMessage& line) {
    NetSendScript("c2s_private_chat_filed", Value::table({{"id", line.info->id}, {"time", line.time}}));
}

void add(ChatMessage line, int64_t charId, bool own) {
    Conversation& conversation = moveToFront(partnerOf(line, charId));
    line.msgIdx = ++lastLineIndex;
    std::deque<ChatMessage>& lines = conversation.lines;
    auto place = lines.end();
    if (line.time == 0) {
        line.time = static_cast<int64_t>(serverClock().now() * 1000);  // as the others are stamped
    } else {  // one that the server has held may come after a newer one
        while (place != lines.begin() && std::prev(place)->time > line.time) --place;
    }
    lines.insert(place, std::move(line));
    if (lines.size() > kMostLines) lines.pop_front();

    FriendData& friends = FriendData::getInstance();
    if (!own && friends.curPrivateChatId != charId) ++conversation.unread;
    KeptChats::keep(conversation);
    if (!own) friends.addPrivateTipsData(charId);
    changed()(charId);
}

}  // namespace

void open(const PlayerCard& card) {
    if (card.charid <= 0 || card.charid == OwnPlayer::getInstance().charId()) return;
    const FriendRecord partner{.name = card.name,
                               .job = card.job,
                               .charid = card.charid,
                               .level = card.level,
                               .faction = card.faction,
                               .body = card.body,
                               .hd = card.hd,
                               .pm = card.pm};
    moveToFront(partner).partner = partner;
    FriendsContact::getInstance().setPrivateChatByCharid(card.charid);
}

void addPrivateMsgData(ChatMessage line, std::optional<int64_t> partner) {
    if (!partner && !line.info) return;
    const bool own = line.info && line.info->id != systemId && line.info->id == OwnPlayer::getInstance().charId();
    const int64_t charId = partner ? *partner : own ? line.to : line.info->id;
    const bool stamped = line.time != 0 && line.info;
    if (!stamped || !isKnown(line, charId)) add(line, charId, own);
    if (stamped && !own) confirm(line);
}

// A friend becomes a contact with his first line; who is no friend, as soon as the server names him.
void addListData(const std::vector<FriendRecord>& records, bool statusOnly) {
    for (const FriendRecord& record : records) {
        if (find(record.charid) || (record.flag != 0 && !statusOnly)) with(record).partner = record;
    }
}

void markRead(int64_t partner) {
    if (Conversation* conversation = find(partner); conversation && std::exchange(conversation->unread, 0) > 0)
        KeptChats::keep(*conversation);
    FriendData::getInstance().removePrivateTipsData(partner);
}

void remindOfUnread() {
    for (const Conversation& talk : msgData()) {
        if (talk.unread > 0) FriendData::getInstance().addPrivateTipsData(talk.partner.charid);
    }
}

void wipe(int64_t partner) {
    if (Conversation* conversation = find(partner)) conversation->lines.clear();
    markRead(partner);
    changed()(partner);
}

void clear() { msgData().clear(); }

void forgetKept() {
    KeptChats::forget();
    clear();
}

Conversation* find(int64_t partner) {
    const auto place = placeOf(partner);
    return place == msgData().end() ? nullptr : &*place;
}

Conversation& with(const FriendRecord& partner) {
    if (Conversation* known = find(partner.charid)) return *known;
    if (msgData().size() >= kMostPartners) {
        Conversation& oldest = msgData().back();
        oldest.lines.clear();
        KeptChats::keep(oldest);
        FriendData::getInstance().privateTipsData.erase(oldest.partner.charid);
        msgData().pop_back();
    }
    return msgData().emplace_front(Conversation{partner});
}

const std::deque<Conversation>& recent() { return msgData(); }

Signal<int64_t>& changed() {
    static Signal<int64_t> signal;
    return signal;
}

}  // namespace vuro::PrivateChats
