#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"
#include "core/constants/Social.h"

namespace vuro {

// The keys of a role's description.
inline constexpr char JB_roleInfo_charId[] = "1", JB_roleInfo_charName[] = "2", JB_roleInfo_level[] = "6",
                      JB_roleInfo_head[] = "8", JB_roleInfo_job[] = "9", JB_roleInfo_promotion[] = "10",
                      JB_roleInfo_feature[] = "11";

struct FriendRecord {
    std::string name;  // as typed: escape it. Empty in an entry that only tells who is online
    int job = 0;
    int64_t charid = 0;
    int level = 0;
    std::string faction;
    int body = 0, hd = 0;
    int64_t time = 0;
    int online = 0;
    int flag = 0;  // other than 0: a contact, but no friend
    int pm = 0;
    int fd = 0, ft = 0, fg = 0;  // degree and kind of the friendship, and its group

    static FriendRecord read(const Value& entry, int64_t key);
    std::string_view relation() const;  // a special kind's name, or else the degree's
};

class FriendData {
public:
    using Records = std::map<int64_t, FriendRecord>;

    static constexpr int MaxFriendCount = kMostFriends, groupNameMax = 10, groupMaxCnt = 4;
    static constexpr int noOnLine = 0, isOnLine = 1;

    static FriendData& getInstance();

    static void c2s_getFriendList();
    static void c2s_addFriend(int64_t charId);  // asks, or accepts who has asked
    static void c2s_delFriend(int64_t charId);
    static void c2s_rejectFriend(int64_t charId);
    static void c2s_inviteFriend(int64_t charId);
    static void c2s_friend_group(const Value& request);
    static void changeGroup(int64_t charId, int group);
    static void addGroupName(std::string_view name, int group);
    static void askGroupName();
    static void delGroupName(int group);

    // Asks for the list once a login. The first call's step waits for it; later ones run at once.
    void initGetFriendData(std::function<void()> step = {});
    void s2c_addFriend(const Value& entries);
    void s2c_delFriend(const Value& entry);
    void s2c_inviteFriend(const Value& invitations);
    void S120(const Value& names);

    bool checkIsFriend(int64_t charId) const { return listData.contains(charId); }
    const FriendRecord* getFriendDataByCharId(int64_t charId) const;
    bool checkFriendOnLneByCharid(int64_t charId) const;
    int getFriendCountByGroup(int group) const;

    void removeMsgDataByCharid(int64_t charId);
    void addPrivateTipsData(int64_t partner);
    void removePrivateTipsData(int64_t partner);
    void setFriendNewMsgFlag(bool flag);

    void checkSwitchAccount(const Value& loginReply);  // before MyInfo takes the reply's ids
    void Reset();
    void initCsData();  // samples, for work on the layouts

    Records listData;
    Records msgData;  // invitations
    std::map<int, std::string> groupNameData;
    std::set<int64_t> privateTipsData;        // partners with an unread line
    std::optional<int64_t> curPrivateChatId;  // whose chat is on the screen
    std::string curTab = "lbBtn";
    bool friendNewMsgFlag = false;

    Signal<> changed;  // friends, invitations or unread lines
    Signal<> flagChanged, groupsChanged, accountSwitched;
    Signal<const std::vector<FriendRecord>&, bool> recordsCame;  // and whether one only told who is online
    Signal<const FriendRecord&> cameOnline;

private:
    void flagWhatWaits();

    bool initGetFriendDataB_ = false;
    std::function<void()> callBack_;
};

}  // namespace vuro
