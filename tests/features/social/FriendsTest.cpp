/*
 * Lets several roles meet on one test server and follows friendships and private chats from both
 * sides. SocialGame plays one role through the real windows, while each Peer is another role that
 * sends scripts directly and remembers what it hears. Requests and answers pass through the
 * server, so game time must pass before the other side can be checked. Other tests feed handmade
 * frames to FriendData to pin how they are merged.
 */
#include "core/state/MyInfo.h"
#include "features/friends/PrivateChats.h"
#include "features/login/LoginFlow.h"
#include "features/social/SocialGame.h"
#include "network/Protocol.h"
#include "server/features/Friends.h"

namespace vuro {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

FriendData& friends() { return FriendData::getInstance(); }

TEST(Friends, TwoBecomeFriendsChatInPrivateAndPart) {
    SocialGame game({.draw = true});
    Peer third(game.server, "方采薇");
    third.enter();
    const int64_t myId = game.me().role.charid, herId = game.other.role().charid;
    game.other.script("c2s_addFriend", about("charid", myId));
    third.script("c2s_inviteFriend", about("charid", myId));
    game.wait(0.2);
    EXPECT_TRUE(game.isDotted("btnFriend"));

    game.press("btnFriend");
    game.press("btnAdd");
    game.shot("social/invitations");
    // The second entry is answered first, so that the first keeps its place in the list.
    game.press("entry2__btnReject");
    game.press("entry1__btnAccept");
    EXPECT_FALSE(game.isDotted("btnAdd"));
    EXPECT_EQ(friends().listData.size(), 1u);
    EXPECT_TRUE(server::friendsOf(game.other.role()).contains(myId));
    EXPECT_THAT(game.me().role.state<server::FriendBook>().invitedBy, IsEmpty());
    game.press("btnClose");
    EXPECT_FALSE(game.sees("lbBtn"));
    EXPECT_FALSE(game.isDotted("btnFriend"));

    peerSays(game.other, 7, "在吗<img=\"skin/close.png\">#12", about("id", myId));
    game.wait(0.5);
    EXPECT_TRUE(game.isDotted("btnFriend"));
    game.press("btnFriend");
    game.press("entry1__btnEntry");
    EXPECT_TRUE(game.seesText("在吗"));
    EXPECT_FALSE(friends().friendNewMsgFlag);
    // Drops what she has heard so far, so that heardBy gives only the lines that follow.
    game.other.forget();
    game.say("在的");
    EXPECT_THAT(heardBy(game.other), ElementsAre("在的"));
    EXPECT_THAT(heardBy(third), IsEmpty());
    EXPECT_EQ(PrivateChats::find(herId)->lines.size(), 2u);
    game.press("faceBtn");
    game.press("face13");
    game.wait(3);
    game.shot("social/private-chat");
    UIManager::closeUI("FacePanel");

    game.press("btnContact");
    game.press("lbBtn");
    // The face was picked but not sent. The unsent text must outlast the way to the contacts and
    // back.
    EXPECT_EQ(game.composer().sendMsg(), "#13");

    game.server.world.remove(game.her());
    game.wait(0.2);
    EXPECT_TRUE(game.seesText("离线"));
    // A new connection with the same name takes up the same role, which is what makes her come
    // online again.
    Peer back(game.server, "叶小满");
    back.enter();
    game.wait(0.2);
    EXPECT_THAT(game.takeNotices(), Contains("你的好友叶小满已经上线"));

    game.press("btnPartner");
    game.shot("social/card");
    EXPECT_EQ(game.textOf("btnBefriend"), "删除好友");
    game.press("btnBefriend");
    game.press("btn_sure");
    EXPECT_THAT(friends().listData, IsEmpty());
    EXPECT_THAT(server::friendsOf(back.role()), IsEmpty());
}

TEST(Friends, AStrangerIsTalkedToFromHisBarAndTheLinesAreThisRolesAlone) {
    SocialGame game;
    const int64_t herId = game.other.role().charid;
    game.offerToHer("btnPrivateChat");
    EXPECT_EQ(game.textOf("txtPartner"), "叶小满");
    game.say("幸会");
    EXPECT_THAT(heardBy(game.other), ElementsAre("幸会"));

    game.hearFrame(S2C_GM_MSG, Value::table({{"1", "今晚维护"}}));
    EXPECT_TRUE(game.isDotted("btnContact"));
    game.press("entry1__btnEntry");
    EXPECT_TRUE(game.seesText("今晚维护"));
    EXPECT_FALSE(game.sees("sendBtn"));

    // The same role on the same server keeps its chats; entering as another role, as happens
    // below, must lose them.
    friends().checkSwitchAccount(about("charid", MyInfo.charid).set("serverid", MyInfo.serverid));
    EXPECT_TRUE(PrivateChats::find(herId));
    setLoginWin();
    game.enterWorld("方采薇");
    EXPECT_FALSE(PrivateChats::find(herId));
}

TEST(Friends, FramesAreMergedByTheirKind) {
    SocialGame game;
    // Only 70 comes in complete. 71 has no name and isn't known yet, and x is no id, so neither
    // becomes a friend.
    game.hearScript("s2c_addFriend",
                    R"({"70": {"1": "甲", "3": 70, "9": 0, "12": 100, "14": 2}, "71": {"9": 1}, "x": 5})");
    EXPECT_EQ(friends().listData.size(), 1u);
    EXPECT_EQ(friends().listData[70].relation(), "君子之交");
    EXPECT_EQ(friends().getFriendCountByGroup(2), 1);
    EXPECT_THAT(game.takeNotices(), IsEmpty());

    game.hearScript("s2c_addFriend", R"({"70": {"9": 1}})");
    EXPECT_TRUE(friends().checkFriendOnLneByCharid(70));
    // Field 1 brings another name for a friend already known, and the old one is kept. The two
    // frames together give just one notice of her coming online.
    game.hearScript("s2c_addFriend", R"({"70": {"1": "乙", "9": 1, "10": 2}})");
    EXPECT_EQ(friends().listData[70].name, "甲");
    EXPECT_TRUE(PrivateChats::find(70));
    EXPECT_THAT(game.takeNotices(), ElementsAre("你的好友甲已经上线"));

    friends().Reset();
    std::string steps;
    friends().initGetFriendData([&] { steps += "first"; });
    friends().initGetFriendData([&] { steps += "second,"; });
    // Both callbacks run, and the one given last goes first.
    game.wait(0.2);
    EXPECT_EQ(steps, "second,first");

    // This name holds quotes and an equals sign, and no group 1 comes of it.
    FriendData::addGroupName("\"同门\",code=4", 1);
    FriendData::addGroupName("同门", 2);
    FriendData::addGroupName("旧友", 3);
    FriendData::delGroupName(3);
    game.wait(0.2);
    EXPECT_EQ(friends().groupNameData, (std::map<int, std::string>{{2, "同门"}}));
}

TEST(FriendsServer, RefusesWhomOneCannotBefriend) {
    TestServer server;
    Peer anna(server, "安娜"), ben(server, "阿本");
    anna.enter(), ben.enter();
    const std::pair<int64_t, const char*> cases[] = {{anna.role().charid, "不能加自己为好友"},
                                                     {12345, "没有这个玩家"},
                                                     {900'000'001, "对方一心修行，暂不结交好友"},
                                                     {ben.role().charid, "已发出好友申请，等待对方回应"},
                                                     {ben.role().charid, "已发出好友申请，等待对方回应"}};
    for (const auto& [charid, notice] : cases) {
        anna.script("c2s_addFriend", about("charid", charid));
        EXPECT_EQ(noticeOf(anna), notice);
    }
    // Asking twice gives the same notice both times, but he is invited only once.
    EXPECT_EQ(ben.receivedScripts("s2c_inviteFriend").size(), 1u);
    // Fifty friends fill the book. Negative ids keep them apart from the roles that really take
    // part here.
    for (int id = 1; id <= 50; ++id) anna.role().state<server::FriendBook>().friends[-id] = {};
    ben.script("c2s_addFriend", about("charid", anna.role().charid));
    EXPECT_EQ(noticeOf(ben), "对方的好友已满");
}

}  // namespace
}  // namespace vuro
