/*
 * Holds the player's friends, invitations, group names and unread chat marks, and sends the
 * requests that change them. Requests leave the held data alone; the s2c_ methods and S120 update
 * it from messages and then emit signals for the windows. The friend list is asked for once, and a
 * step can wait for its arrival. One flag tells whether an invitation or unread line waits, and it
 * is worked out anew when one of them goes.
 */
#include "model/social/FriendData.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "core/state/MyInfo.h"
#include "network/KeyChange.h"
#include "network/NetSend.h"

namespace vuro {

namespace {

enum GroupRequest { kMove = 1, kName = 2, kAskNames = 3, kDropName = 4 };

// The first limit that the degree doesn't exceed wins, so the limits have to stand in rising
// order.
constexpr std::pair<int, std::string_view> kDegrees[] = {{g_FRIEND_DEGREE_TYPE_1, g_FRIEND_DEGREE_TYPE_NAME_1},
                                                         {g_FRIEND_DEGREE_TYPE_2, g_FRIEND_DEGREE_TYPE_NAME_2},
                                                         {g_FRIEND_DEGREE_TYPE_3, g_FRIEND_DEGREE_TYPE_NAME_3},
                                                         {g_FRIEND_DEGREE_TYPE_4, g_FRIEND_DEGREE_TYPE_NAME_4}};

void sendAbout(std::string_view fn, int64_t charId) { NetSendScript(fn, Value::table({{g_FriendCharIdKey, charId}})); }

}  // namespace

FriendRecord FriendRecord::read(const Value& entry, int64_t key) {
    static const KeyMap s2c_friend_key = numberedKeys(
        {"name", "job", "charid", "level", "faction", "body", "hd", "time", "online", "flag", "pm", "fd", "ft", "fg"});
    const Value record = NetKeyChange(s2c_friend_key, entry);
    return {.name = record["name"].toText(),
            .job = record["job"].toInt(),
            .charid = key > 0 ? key : record["charid"].toInt64(),
            .level = record["level"].toInt(),
            .faction = record["faction"].toText(),
            .body = record["body"].toInt(),
            .hd = record["hd"].toInt(),
            .time = record["time"].toInt64(),
            .online = record["online"].toInt(),
            .flag = record["flag"].toInt(),
            .pm = record["pm"].toInt(),
            .fd = record["fd"].toInt(),
            .ft = record["ft"].toInt(),
            .fg = record["fg"].toInt()};
}

std::string_view FriendRecord::relation() const {
    // The special kinds are tested first, so their names hide the degree however high it is.
    if (ft == g_FRIEND_SHITU_TYPE) return g_FRIEND_SHITU_TYPE_NAME;
    if (ft == g_FRIEND_FUQI_TYPE) return g_FRIEND_FUQI_TYPE_NAME;
    for (const auto& [limit, degree] : kDegrees) {
        if (fd <= limit) return degree;
    }
    return g_FRIEND_DEGREE_TYPE_NAME_5;
}

FriendData& FriendData::getInstance() {
    static FriendData instance;
    return instance;
}

void FriendData::c2s_getFriendList() { NetSendScript("c2s_getFriendList"); }
void FriendData::c2s_addFriend(int64_t charId) { sendAbout("c2s_addFriend", charId); }
void FriendData::c2s_delFriend(int64_t charId) { sendAbout("c2s_delFriend", charId); }
void FriendData::c2s_rejectFriend(int64_t charId) { sendAbout("c2s_rejectFriend", charId); }
void FriendData::c2s_inviteFriend(int64_t charId) { sendAbout("c2s_inviteFriend", charId); }
void FriendData::c2s_friend_group(const Value& request) { NetSendScript("c2s_friend_group", request); }

void FriendData::changeGroup(int64_t charId, int group) {
    c2s_friend_group(Value::table({{"code", kMove}, {"charid", charId}, {"group", group}}));
}

void FriendData::addGroupName(std::string_view name, int group) {
    c2s_friend_group(Value::table({{"code", kName}, {"name", name}, {"group", group}}));
}

void FriendData::askGroupName() { c2s_friend_group(Value::table({{"code", kAskNames}})); }
void FriendData::delGroupName(int group) { c2s_friend_group(Value::table({{"code", kDropName}, {"group", group}})); }

void FriendData::initGetFriendData(std::function<void()> step) {
    // The flag is set by the first call, not by the answer. A second call made before the list has
    // come therefore runs its step at once, with the list still empty.
    if (!std::exchange(initGetFriendDataB_, true)) {
        c2s_getFriendList();
        callBack_ = std::move(step);
    } else if (step) {
        step();
    }
}

// An entry with a name is a full record and replaces the held one. An entry without a name carries
// just the online state, and is dropped when the character isn't a friend.
void FriendData::s2c_addFriend(const Value& entries) {
    std::vector<FriendRecord> came;
    bool statusOnly = false;
    for (const auto& [key, entry] : entries.entries()) {
        const FriendRecord record = FriendRecord::read(entry, key.toInt64());
        if (!entry.isTable() || record.charid <= 0) continue;
        const FriendRecord* held = getFriendDataByCharId(record.charid);
        // Has to come before the record is overwritten, as it compares the old state with the new:
        // 0 to 1 is signalled, 1 to 1 is not. Listeners get the old record, still marked offline.
        if (held && held->online != isOnLine && record.online == isOnLine) cameOnline(*held);
        if (!record.name.empty()) {
            came.push_back(record);
            // Contacts that aren't friends are reported through recordsCame but don't enter the
            // friend list.
            if (record.flag != 0) continue;
            listData[record.charid] = record;
            // Whoever has become a friend no longer needs an invitation, and the flag may go out
            // with it.
            if (msgData.erase(record.charid)) flagWhatWaits();
        } else if (held) {
            listData[record.charid].online = record.online;
            // `held` points at the entry changed just above, so the copy already has the new
            // online state.
            came.push_back(*held);
            statusOnly = true;
        }
    }
    // Taken out before it runs, so it runs once and may register another step. The list is filled
    // by now, and an empty answer releases the step too.
    if (const auto step = std::exchange(callBack_, nullptr)) step();
    recordsCame(came, statusOnly);
    changed();
}

void FriendData::s2c_delFriend(const Value& entry) {
    listData.erase(FriendRecord::read(entry, 0).charid);
    changed();
}

void FriendData::s2c_inviteFriend(const Value& invitations) {
    for (const auto& [key, entry] : invitations.entries()) {
        const FriendRecord record = FriendRecord::read(entry, key.toInt64());
        // A repeated invitation from the same character replaces the earlier one.
        if (entry.isTable() && record.charid > 0) msgData[record.charid] = record;
    }
    setFriendNewMsgFlag(true);
    changed();
}

void FriendData::S120(const Value& names) {
    // Each message brings the full set of names: a group it doesn't mention loses its name here.
    groupNameData.clear();
    for (const auto& [group, name] : names.entries()) {
        if (const auto number = group.maybeInt()) groupNameData[*number] = name.toText();
    }
    groupsChanged();
}

const FriendRecord* FriendData::getFriendDataByCharId(int64_t charId) const {
    const auto found = listData.find(charId);
    return found == listData.end() ? nullptr : &found->second;
}

bool FriendData::checkFriendOnLneByCharid(int64_t charId) const {
    const FriendRecord* record = getFriendDataByCharId(charId);
    return record && record->online == isOnLine;
}

int FriendData::getFriendCountByGroup(int group) const {
    return static_cast<int>(std::ranges::count(listData, group, [](const auto& entry) { return entry.second.fg; }));
}

void FriendData::removeMsgDataByCharid(int64_t charId) {
    msgData.erase(charId);
    flagWhatWaits();
    changed();
}

void FriendData::addPrivateTipsData(int64_t partner) {
    initGetFriendData([this, partner] {
        // Checked when the step runs, not when the line arrives: a chat opened while the list was
        // on its way gets no unread mark.
        if (curPrivateChatId == partner) return;
        privateTipsData.insert(partner);
        setFriendNewMsgFlag(true);
        changed();
    });
}

void FriendData::removePrivateTipsData(int64_t partner) {
    privateTipsData.erase(partner);
    flagWhatWaits();
    changed();
}

// Looks at both sources, because clearing the last unread line mustn't hide an invitation that
// still waits.
void FriendData::flagWhatWaits() { setFriendNewMsgFlag(!privateTipsData.empty() || !msgData.empty()); }

void FriendData::setFriendNewMsgFlag(bool flag) {
    friendNewMsgFlag = flag;
    flagChanged();
}

void FriendData::checkSwitchAccount(const Value& loginReply) {
    // Server and character must both match: character 7 on server 1 and character 7 on server 2
    // are different accounts.
    const bool same =
        MyInfo.serverid == loginReply["serverid"].toInt() && MyInfo.charid == loginReply["charid"].toInt64();
    if (MyInfo.charid == 0 || same) return cclog("首次登录或断线重连不需要清好友聊天记录");
    // Signalled before Reset, so listeners can still read the old account's data.
    accountSwitched();
    Reset();
    cclog("切换账号清好友聊天记录");
}

void FriendData::Reset() {
    listData.clear();
    groupNameData.clear();
    msgData.clear();
    privateTipsData.clear();
    curTab = "lbBtn";
    // With the flag down, the next initGetFriendData asks for the list again. The waiting step is
    // dropped, or it would run on the next account's list. No signal is emitted here.
    initGetFriendDataB_ = friendNewMsgFlag = false;
    callBack_ = nullptr;
}

void FriendData::initCsData() {
    constexpr std::string_view kNames[] = {"叶小满", "方采薇", "醉山翁", "云游四海客", "阿禾"};
    for (int number = 1; number <= 2 * MaxFriendCount; ++number) {
        // The first MaxFriendCount numbers become friends and the rest invitations, so no id is in
        // both. Number 12, for example, gets job 2, level 32, online and degree 144.
        Records& records = number <= MaxFriendCount ? listData : msgData;
        records[number] = {.name = valueToString(kNames[number % std::size(kNames)], number),
                           .job = number % 11 + 1,
                           .charid = number,
                           .level = 20 + number % 50,
                           .online = number % 2 == 0 ? isOnLine : noOnLine,
                           .fd = number * number};
    }
}

}  // namespace vuro
