#include "features/friends/PrivateChats.h"

#include <algorithm>

#include "features/friends/FriendsContact.h"
#include "model/player/OwnPlayer.h"

namespace vuro::PrivateChats {

namespace {

constexpr size_t kMostPartners = 50, kMostLines = 100;

std::deque<Conversation> msgData;
int lastLineIndex = 0;  // the chat's own count starts anew at a relogin

auto placeOf(int64_t partner) {
    return std::ranges::find(msgData, partner, [](const Conversation& one) { return one.partner.charid; });
}

Conversation& moveToFront(const FriendRecord& partner) {
    with(partner);
    const auto place = placeOf(partner.charid);
    std::rotate(msgData.begin(), place, place + 1);
    return msgData.front();
}

FriendRecord partnerOf(const ChatMessage& line, int64_t charId) {
    if (const FriendRecord* known = FriendData::getInstance().getFriendDataByCharId(charId)) return *known;
    if (!line.info || line.info->id != charId) return {.name = valueToString("侠士", charId), .charid = charId};
    return {.name = line.info->name, .job = line.info->job, .charid = charId, .hd = line.info->hd};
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
    Conversation& conversation = moveToFront(partnerOf(line, charId));
    line.msgIdx = ++lastLineIndex;
    conversation.lines.push_back(std::move(line));
    if (conversation.lines.size() > kMostLines) conversation.lines.pop_front();

    FriendData& friends = FriendData::getInstance();
    if (!own && friends.curPrivateChatId != charId) ++conversation.unread;
    if (!own) friends.addPrivateTipsData(charId);
    changed()(charId);
}

// A friend becomes a contact with his first line; who is no friend, as soon as the server names him.
void addListData(const std::vector<FriendRecord>& records, bool statusOnly) {
    for (const FriendRecord& record : records) {
        if (find(record.charid) || (record.flag != 0 && !statusOnly)) with(record).partner = record;
    }
}

void markRead(int64_t partner) {
    if (Conversation* conversation = find(partner)) conversation->unread = 0;
    FriendData::getInstance().removePrivateTipsData(partner);
}

void wipe(int64_t partner) {
    if (Conversation* conversation = find(partner)) conversation->lines.clear();
    markRead(partner);
    changed()(partner);
}

void clear() { msgData.clear(); }

Conversation* find(int64_t partner) {
    const auto place = placeOf(partner);
    return place == msgData.end() ? nullptr : &*place;
}

Conversation& with(const FriendRecord& partner) {
    if (Conversation* known = find(partner.charid)) return *known;
    if (msgData.size() >= kMostPartners) {
        FriendData::getInstance().privateTipsData.erase(msgData.back().partner.charid);
        msgData.pop_back();
    }
    return msgData.emplace_front(Conversation{partner});
}

const std::deque<Conversation>& recent() { return msgData; }

Signal<int64_t>& changed() {
    static Signal<int64_t> signal;
    return signal;
}

}  // namespace vuro::PrivateChats
