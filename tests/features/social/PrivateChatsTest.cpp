#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
#include "features/battle/fight/CombatState.h"
#include "features/chat/input/SentHistory.h"
#include "features/friends/PrivateChats.h"
#include "features/login/LoginFlow.h"
#include "features/login/reconnectLogin.h"
#include "features/social/SocialGame.h"

namespace vuro {
namespace {

using reconnectLogin::reconnectStatus, reconnectLogin::Status;
using testing::ElementsAre;
using testing::IsEmpty;

class PrivateChatsKept : public testing::Test {
protected:
    // Another role takes the chats out of the memory; what the first one reads then is what the device has kept.
    void playAs(std::string_view name) {
        setLoginWin();
        game.enterWorld(name);
        game.wait(1);
    }

    void loseLink() {
        game.server.cut("程远山");
        ASSERT_TRUE(game.waitUntil([] { return reconnectStatus() != Status::Idle; }));
        ASSERT_TRUE(game.waitUntil([] { return reconnectStatus() == Status::Idle; }, 60));
        game.wait(1);
    }

    void sheSays(std::string_view text, int64_t reader) {
        peerSays(game.other, 7, text, about("id", reader));
        game.wait(0.5);
    }

    std::vector<std::string> lines() const {
        std::vector<std::string> texts;
        if (const auto* talk = PrivateChats::find(herId))
            for (const ChatMessage& line : talk->lines) texts.push_back(line.msg);
        return texts;
    }
    int unread() const { return PrivateChats::find(herId) ? PrivateChats::find(herId)->unread : -1; }

    SocialGame game{{.draw = true}};
    const int64_t myId = MyInfo.charid, herId = game.other.role().charid;
};

TEST_F(PrivateChatsKept, EachRoleFindsItsOwnAgainAsItWas) {
    sheSays("在吗<img=\"skin/close.png\">#12", myId);
    game.press("btnFriend");
    game.press("btnContact");
    game.press("entry1__btnEntry");
    game.say("在的");
    game.press("btnClose");
    sheSays("soundInput_a1_3_走吧", myId);  // typed, and no recording
    game.hearFrame(S2C_GM_MSG, Value::table({{"1", "今晚<br>维护"}}));
    const auto before = lines();
    ASSERT_EQ(before.size(), 3u);

    // As a role of the same number has left them, on a server that is gone.
    const std::string kept = getUserString(valueToString(SentHistory::privateChatKey(), herId));
    for (int64_t id = myId + 1; id < myId + 10; ++id) {
        setUserString(valueToString(MyInfo.serverid, "_", id, "_", herId), kept);
        setUserString(valueToString("fightSpeedUp_", id, "_", MyInfo.serverid), "0");
        setUserString(valueToString("historyMsg", MyInfo.serverid, "_", id), R"({{"旧话","旧话",0}})");
    }
    playAs("方采薇");
    EXPECT_FALSE(chosenSpeedUp());
    EXPECT_THAT(SentHistory::historyMsgTb(), IsEmpty());
    EXPECT_THAT(PrivateChats::recent(), IsEmpty());
    EXPECT_FALSE(game.isDotted("btnFriend"));
    const int64_t secondId = MyInfo.charid;
    sheSays("你是新来的？", secondId);

    game.server.stop();
    game.server.start();
    playAs("程远山");
    EXPECT_EQ(lines(), before);
    EXPECT_EQ(unread(), 1);
    EXPECT_TRUE(game.isDotted("btnFriend"));
    EXPECT_EQ(PrivateChats::find(PrivateChats::systemId)->lines.back().msg, "今晚<br>维护");
    game.press("btnFriend");
    game.press("btnContact");
    game.press("entry2__btnEntry");
    game.shot("social/kept-chat");
    EXPECT_TRUE(game.seesText("在的"));
    EXPECT_EQ(game.textOf("txtPartner"), "叶小满");

    SentHistory::delFriendsChatMsgById(herId);
    EXPECT_THAT(lines(), IsEmpty());
    setUserString(valueToString(SentHistory::privateChatKey(), PrivateChats::systemId), "{\"1\":");
    playAs("方采薇");
    EXPECT_THAT(lines(), ElementsAre("你是新来的？"));
    playAs("程远山");
    EXPECT_THAT(PrivateChats::recent(), IsEmpty());
}

// A line that stands as sent isn't lost with the reader's link, nor with his client, and comes once.
TEST_F(PrivateChatsKept, ALineWaitsForItsReader) {
    sheSays("一", myId);
    loseLink();
    EXPECT_THAT(lines(), ElementsAre("一"));
    EXPECT_TRUE(game.isDotted("btnFriend"));

    game.setSlow(true);
    sheSays("二", myId);
    game.server.cut("程远山");
    game.server.settle();
    sheSays("三", myId);
    game.setSlow(false);
    ASSERT_TRUE(game.waitUntil([&] { return lines().size() >= 3; }, 60));
    game.wait(1);
    EXPECT_THAT(lines(), ElementsAre("一", "二", "三"));

    playAs("方采薇");
    game.server.world.remove(game.server.player("程远山"));
    sheSays("四", myId);
    EXPECT_THAT(heardBy(game.other), testing::Contains("四"));
    playAs("程远山");
    EXPECT_THAT(lines(), ElementsAre("一", "二", "三", "四"));
    EXPECT_EQ(unread(), 4);
    loseLink();
    EXPECT_EQ(unread(), 4);

    for (int more = 0; more < 30; ++more) sheSays("还在吗", myId);
    for (const std::string_view name : {"方采薇", "程远山"}) playAs(name);
    EXPECT_EQ(unread(), 34) << "none goes before it has been read";
    PrivateChats::markRead(herId);
    for (const std::string_view name : {"方采薇", "程远山"}) playAs(name);
    EXPECT_EQ(lines().size(), 25u);

    ChatMessage held = PrivateChats::find(herId)->lines.back();
    held.msg = "五", --held.time;
    PrivateChats::addPrivateMsgData(held, herId);
    EXPECT_EQ(lines()[24], "五") << "a newer one has come before it";
}

}  // namespace
}  // namespace vuro
