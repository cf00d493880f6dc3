/*
 * Checks how incoming chat lines are stored, passed to their outlets, played as voice and stripped
 * of markup that a player may not use. The fixture's tests put messages into the ChatLines
 * singleton and read the outcome from its histories, from subscribers that append to a shared
 * vector, or from the key of the voice being played. The last test enters a world and has the
 * server send the line, so that drawing and tapping the strip are covered as well.
 */
#include "features/chat/ChatLines.h"

#include "core/Settings.h"
#include "core/state/MyInfo.h"
#include "engine/widget/RichTextParser.h"
#include "features/entry/InWorld.h"
#include "features/settings/SetUpInfo.h"
#include "features/voice/Playback.h"
#include "support/Game.h"
#include "support/Loopback.h"
#include "ui/notice/TipsLayer.h"
#include "ui/scene/GameScene.h"
#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

using testing::ElementsAre;

std::vector<std::string> heard;

class Chat : public testing::Test {
protected:
    // Sender 7 counts as another player: the voice test sets the own id to 1 and passes 1 for the
    // player's own line.
    static ChatMessage line(std::string_view channel, std::string text, int64_t sender = 7) {
        return {.type = std::string(channel), .msg = std::move(text), .info = ChatSender{.id = sender}};
    }

    Game game;
    ChatLines& chat = ChatLines::getInstance();
};

TEST_F(Chat, KeepsTheNewest51OfEachChannelUntilTheNextLogin) {
    for (int i = 1; i <= 60; ++i) chat.addMsgData(line(worldChannel, valueToString(i)));
    chat.addMsgData(line("77", "nowhere"));
    ASSERT_EQ(chat.history(worldChannel).size(), 51u);
    EXPECT_EQ(chat.history(worldChannel).front().msg, "60");
    EXPECT_TRUE(chat.history(allChannel).empty());

    GameScene::Instance().clearToReLogin();
    // The relogin resets the numbering together with the lines, so this one gets index 1 instead
    // of carrying on the old count.
    chat.addMsgData(line(worldChannel, "again"));
    EXPECT_EQ(chat.history(worldChannel).size(), 1u);
    EXPECT_EQ(chat.history(worldChannel).front().msgIdx, 1);
}

TEST_F(Chat, SendsEachLineWhereItBelongs) {
    const Subscription bubbles =
        chat.spoken.subscribe([](const ChatSender&, const std::string& text) { heard.push_back("bubble " + text); });
    const Subscription strip =
        chat.forHomeStrip.subscribe([](const ChatMessage& shown) { heard.push_back("strip " + shown.msg); });
    // Marked as a system line, it reaches the strip and raises no bubble. The friend line goes to
    // neither outlet and is found in its history alone.
    ChatMessage system = line(factionChannel, "c");
    system.sys = true;
    for (const ChatMessage& next :
         {line(curChatChannel, "a"), line(worldChannel, "b"), system, line(friendChatChannel, "d")})
        chat.addMsgData(next);
    EXPECT_THAT(heard, ElementsAre("bubble a", "strip b", "strip c"));
    EXPECT_EQ(chat.history(friendChatChannel).size(), 1u);
}

TEST_F(Chat, PlaysOnlyOthersWellFormedVoiceLinesOnChannelsThatAreSwitchedOn) {
    const auto service = loopback::web([](const std::string&) { return loopback::httpReply(""); });
    settings().g_SoundGet = service.url();
    MyInfo.charid = 1;
    applySetUpInfo({.worldAutoPlay = true});
    // The first and the fourth line play; the fourth has an underscore inside its text. The second
    // is the player's own, the third is on a channel that was not switched on, and the last two
    // have keys with characters that mean something in markup or in a query.
    for (const ChatMessage& next :
         {line(worldChannel, "soundInput_other_3_hi"), line(worldChannel, "soundInput_own_3_hi", 1),
          line(teamChatChannel, "soundInput_team_3_hi"), line(worldChannel, "soundInput_long_3_h_i"),
          line(worldChannel, "soundInput_a\"><b_3_hi"), line(worldChannel, "soundInput_a&b=c_3_hi")}) {
        chat.addMsgData(next);
        if (!SoundRecMng::playKey().empty()) heard.push_back(SoundRecMng::playKey());
        // Without this the key of a line that played would be counted again for the next one that
        // did not.
        SoundRecMng::stopAll();
    }
    EXPECT_THAT(heard, ElementsAre("other", "long"));
    // Five world lines are stored newest first, so index 2 is the middle one, with the key long.
    // The team line becomes a link too, although it was not played.
    EXPECT_THAT(chat.history(worldChannel)[2].msg, testing::EndsWith("h_i</link>"));
    EXPECT_THAT(chat.history(teamChatChannel).front().msg, testing::StartsWith("<link=\"soundInput|team|3\">"));
}

TEST_F(Chat, EchoesEveryNoticeInThePersonalChannel) {
    TipsLayer::Instance().showNoticeMsg("银两不足");
    game.wait(1);
    ASSERT_EQ(chat.history(myChatChannel).size(), 1u);
    EXPECT_THAT(chat.history(myChatChannel).front().msg, testing::HasSubstr("银两不足"));
}

TEST_F(Chat, APlayersLineKeepsItsColoursAndLinksButGetsNoPictureSizeOrSecondLine) {
    const std::string honest = R"(#cc018@某人 #cc000看<func='{"type":1,"oid":5}'>#cc005[剑]</color></func>#12)";
    chat.addMsgData(line(worldChannel, honest));
    EXPECT_EQ(chat.history(worldChannel).front().msg, honest);

    for (const char* hostile : {R"(<img="skin/knob.png" w="1024">)", R"(<color=<img="skin/knob.png">)", "<size=128>大",
                                "<98|01>大", "#fnt98大", "a\n[系统] b", "a<br>b", R"(<em4="1000,4,0.2">)"}) {
        chat.addMsgData(line(worldChannel, hostile));
        const std::string& kept = chat.history(worldChannel).front().msg;
        // A line has to hold up in both converters. A picture gives a piece that is not text, and
        // a size tag gives one with its size set.
        for (const std::string& markup : {ToNewRichStr(kept), ConvertRichtextString(kept)}) {
            for (const richtext::Piece& piece : richtext::parse(markup))
                EXPECT_TRUE(std::holds_alternative<richtext::Text>(piece.content) && !piece.style.size) << hostile;
        }
    }
}

TEST(ChatInWorld, LinksOfAnotherPlayerDoNothingInTheStripAndAMutedPlayerIsTold) {
    InWorld game({.draw = true});
    const Value sender = Value::table({{"id", 7}, {"oid", game.oid()}, {"name", "<size=99>骗子"}});
    // In a chat cell this link sends c2s_task_transfer. Here it is left open over a picture and
    // 400 characters, which gives the tap on the strip a large target.
    std::string text = R"(<link="map|1002"><img="skin/knob.png" w="900" h="900">)";
    for (int i = 0; i < 200; ++i) text += "点我";
    const Value line = Value::table({{"type", 2}, {"wintype", wintype_win}, {"msg", text}, {"info", sender}});
    game.sayScript("chatReceived", Value::table({{"msg", line}}));
    game.shot("hostile-chat");
    game.tap("chatLines");
    game.wait(0.2);
    EXPECT_THAT(game.server.receivedScripts("c2s_task_transfer"), testing::IsEmpty());

    // Emptied first so that the list below holds the mute notice alone; 3600 seconds are told as
    // one hour.
    game.takeNotices();
    game.sayScript("forbid", Value::table({{"time", 3600}}));
    EXPECT_THAT(game.takeNotices(), ElementsAre(testing::HasSubstr("你被禁言了1时。")));
}

}  // namespace
}  // namespace vuro
