/*
 * Tests the server's side of chat, with peers that send raw requests and so bypass whatever the
 * client would check or mask beforehand. A peer speaks on a numbered channel and the test compares
 * what the others heard, or what the server refused. The clock is stopped, so pauses and mutes run
 * out when a test advances it by hand. Storage across a restart and the greeting of a newcomer
 * need servers of their own and stand outside the fixture.
 */
#include <filesystem>

#include "engine/io/Digest.h"
#include "features/chat/ChatGame.h"
#include "network/Protocol.h"
#include "server/features/baby/Baby.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Tasks.h"
#include "support/Noon.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class ChatServer : public testing::Test {
protected:
    // The members are built before this body runs, but the peers enter here, after the clock has
    // stopped.
    ChatServer() {
        stopClocksAtNoon();
        for (Peer* peer : {&speaker, &reader, &stranger}) peer->enter();
    }
    static server::Options options() { return {.startLevel = 60}; }

    // Declared before the peers, which refer to it: it is built first and destroyed last.
    TestServer server{options()};
    Peer speaker{server, "甲方"}, reader{server, "乙方"}, stranger{server, "丙方", 102};
};

TEST_F(ChatServer, WritesEachLineAnewAndPassesOnNoForgedMarkup) {
    const int64_t foreign = reader.role().state<server::Belongings>().items.begin()->first;
    speaker.role().state<server::Baby>().name = "阿宝";
    const auto baby = [&](std::string name) {
        return ChatShowRecord{.oid = speaker.oid(), .name = std::move(name), .funcType = g_CHAT_BABY_TIPS}.link();
    };
    // Pairs of what is sent and what may arrive. Names in links are replaced by the true ones,
    // links to another's item or of a kind players may not send shrink to plain markers, and
    // control characters cannot split a banned word. The voice text sent as an ordinary line gets
    // a leading space, which keeps it from being taken for a voice line.
    const std::pair<std::string, std::string> cases[] = {
        {baby("中奖通知"), baby("阿宝")},
        {"<img=a.png>\n#red#12", "&lt;img=a.png&gt;&#35;red#12"},
        {"#cc100[系统]外\t挂", "&#35;cc100[系统]~@~"},
        {ChatShowRecord{.oid = foreign, .name = "神剑", .funcType = g_CHAT_ITEM_TIPS}.link(), "【神剑】"},
        {ChatShowRecord{.oid = 1, .name = "领奖", .funcType = g_FACTION_XUAN_CHUAN}.link(), "【领奖】"},
        {mentionMark("乙方") + "在吗", "在吗"},
        {"soundInput_key_3_假", " soundInput_key_3_假"},
        {"外\u200B挂\u3164", "~@~"},
    };
    for (const auto& [sent, passed] : cases) {
        // Steps past the channel's pause, which would otherwise swallow the next case.
        Clock::advance(1);
        peerSays(speaker, 3, sent);
        EXPECT_THAT(heardBy(reader), ElementsAre(passed));
    }
    Clock::advance(1);
    // Nothing but blanks of various kinds counts as empty, however long it is.
    peerSays(speaker, 3, " \u3000\u200B" + replaceAll(std::string(50'000, ' '), " ", "\u3000"));
    EXPECT_THAT(heardBy(reader), IsEmpty());
    // The forged link above must not have made the other player's item viewable.
    speaker.send(C2S_GET_OBJECT_TIPS, Value::table({{"oid", foreign}}));
    EXPECT_THAT(speaker.received(S2C_OBJECT_TIPS), IsEmpty());
}

TEST(ShownThings, AreStillToBeSeenAfterTheServersNextStart) {
    const std::string folder = testing::TempDir() + "vuro-shown-" + Digest::randomText(12);
    // Both rounds use the same folder, and the item is shown in the first alone. In the second
    // round the reader can still open it, so the record must have come from storage.
    for (const bool first : {true, false}) {
        TestServer server({.dataFolder = folder, .startLevel = 60});
        Peer speaker(server, "甲方"), reader(server, "乙方");
        for (Peer* peer : {&speaker, &reader}) peer->enter();
        const int64_t oid = speaker.role().state<server::Belongings>().items.begin()->first;
        if (first) peerSays(speaker, 3, ChatShowRecord{.oid = oid, .name = "", .funcType = g_CHAT_ITEM_TIPS}.link());
        reader.send(C2S_GET_OBJECT_TIPS, Value::table({{"oid", oid}}));
        EXPECT_THAT(reader.received(S2C_OBJECT_TIPS), SizeIs(1));
    }
    std::filesystem::remove_all(folder);
}

TEST(ChatGreeting, SpeaksOfATaskOnlyToOneWhoHasAny) {
    stopClocksAtNoon();
    for (const auto& [level, hint] : {std::pair(1, "点击左侧的任务"), {60, "“活动”"}}) {
        TestServer server({.startLevel = level});
        server.options.inhabited = true;
        server.service<server::Story>().told = true;
        Peer newcomer(server, "新人");
        newcomer.enter();
        EXPECT_THAT(heardBy(newcomer), testing::Contains(testing::HasSubstr(hint)));
    }
}

TEST_F(ChatServer, KeepsToChannelsPausesAndPrices) {
    // Puts the two in different jobs, so the line on channel 10 reaches the speaker alone. The
    // second line on 5 falls into the pause, and the loudspeaker line is refused for want of the
    // item.
    reader.role().job = speaker.role().job + 2;
    for (const int channel : {1, 2, 4, 7, 9, 10, 5, 5}) peerSays(speaker, channel, valueToString(channel));
    peerSays(speaker, 5, "没有喇叭", Value::table({{"lb", 1}}));
    EXPECT_THAT(heardBy(speaker), ElementsAre("10", "5"));
    EXPECT_THAT(heardBy(reader), ElementsAre("5"));
    EXPECT_THAT(heardBy(stranger), IsEmpty());

    // A voice line costs 10,000. The forged ones must cost nothing, or the valid one could no
    // longer be paid for; 1 coin is left.
    speaker.role().coins[g_COINS_MONEY] = 10'001;
    for (const char* forged : {"soundInput_a/b_3_", "soundInput_key_abc_", "soundInput_key_999_"})
        peerSays(speaker, 5, forged, Value::table({{"talk", 5}}));
    peerSays(speaker, 5, "soundInput_key_3_外挂", Value::table({{"talk", 5}}));
    EXPECT_THAT(heardBy(reader), ElementsAre("soundInput_key_3_~@~"));
    EXPECT_EQ(speaker.role().coinsOf(g_COINS_MONEY), 1);

    // One level below the 20 at which the client test speaks on the world channel.
    reader.role().level = 19;
    peerSays(reader, 5, "太小");
    EXPECT_THAT(heardBy(reader), IsEmpty());
}

TEST_F(ChatServer, MutesForAWhileWhoeverKeepsTypingBannedWords) {
    // The message itself is already masked, so the server has to judge by the raw text in nf_msg.
    const auto type = [this](std::string_view typed) {
        Clock::advance(1);
        peerSays(speaker, 3, "~@~", Value::table({{"nf_msg", typed}}));
    };
    const auto swear = [&] { type("50%外挂"); };
    for (int i = 0; i < 4; ++i) type("\"经验\"+50%");
    EXPECT_THAT(heardBy(reader), SizeIs(4));
    reader.forget();
    // Two lines pass, the third brings a mute of 300 seconds and the fourth, a second later, is
    // told 299. Afterwards a single offence passes again.
    for (int i = 0; i < 4; ++i) swear();
    EXPECT_THAT(heardBy(reader), SizeIs(2));
    const auto refusals = speaker.receivedScripts("forbid");
    ASSERT_THAT(refusals, SizeIs(2));
    EXPECT_NEAR(refusals.back()["time"].toInt(), 299, 1);
    Clock::advance(300);
    swear();
    EXPECT_THAT(heardBy(reader), SizeIs(1));
}

TEST_F(ChatServer, RefusesARoleNameWithABannedWord) {
    Peer impostor(server, "官方小助手");
    // Entering fails and leaves no role with that name behind.
    EXPECT_ANY_THROW(impostor.enter());
    EXPECT_FALSE(server.accounts.findRoleNamed("官方小助手", 101));
}

}  // namespace
}  // namespace vuro
