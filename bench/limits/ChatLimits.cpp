// What a flood of chat and a long word list may cost.
#include "Measures.h"
#include "base/Random.h"
#include "base/Utf8.h"
#include "config/words/WordFilter.h"
#include "features/chat/ChatGame.h"
#include "network/TChatSocket.h"

namespace vuro {
namespace {

// Not a whole number of lines a frame, so play() works with the sum that is due.
constexpr int kFramesPerSecond = 30, kLinesPerSecond = 100;

// A hundred lines a second. The window shows the team channel, whose lines are not paced: each gets its cell, its
// bubble and its strip line.
class FloodedChat : public testing::Test {
protected:
    FloodedChat() {
        game.formTeam();
        game.tap("btnChat");
        game.tap("dwBtn");
    }

    // Counts from what was sent before, so calls can follow each other and the mix of channels
    // goes on where it stopped.
    void play(int seconds) {
        for (int frame = 1, before = sent; frame <= seconds * kFramesPerSecond; ++frame) {
            // Sends what is due by the end of this frame, rounded down: 3 lines after the first, 6
            // after the second, 10 after the third, and exactly 100 after a second.
            for (; sent - before < frame * kLinesPerSecond / kFramesPerSecond; ++sent)
                chat(line.set("type", sent % 50 == 0 ? trickle[sent / 50 % 4] : flood[sent % 5]));
            game.frames();
        }
    }

    // Comes before the private members, because line needs the player's role from it. Members are
    // destroyed in reverse, so the subscription ends before the map it writes to and the game.
    ChatGame game;
    std::map<std::string, int> shown;

private:
    const std::string text = "今晚一起去打首领吗#12" + ChatShowRecord{1, 0, 3, "鱼肠剑", g_CHAT_ITEM_TIPS}.link();
    Value line = server::chatLine(server::ChatChannel::Team, game.server.player().role, text);
    // Every 50th line goes to the next trickle channel, the others go round these five places, so
    // the team and world channels get about twice as many as the faction.
    const std::string_view flood[5] = {teamChatChannel, worldChannel, teamChatChannel, factionChannel, worldChannel};
    const std::string_view trickle[4] = {jobChatChannel, curChatChannel, systemChannel, allTeamChatChannel};
    const Subscription counting =
        ChatLines::getInstance().stored.subscribe([this](const ChatMessage& stored) { ++shown[stored.type]; });
    int sent = 0;
};

// The first three seconds are not measured, so that caches are filled when counting starts.
TEST_F(FloodedChat, CostsLittle) {
    constexpr int kSeconds = 3;
    play(kSeconds);
    const double cost = instructionsOf([&] { play(kSeconds); });
    expectBelow(1.7, cost / (kSeconds * kFramesPerSecond), "a frame with 100 lines a second");
}

TEST_F(FloodedChat, MemoryAfterAMinute) {
    play(20);  // fills the caches
    // Drops the lines of the warm-up, so the counts below belong to the measured minute alone.
    shown.clear();
    const double before = megabytesInUse();
    play(60);
    expectBelow(1, megabytesInUse() - before, "MB more after a minute of chat");
    // Three flooded channels and four others. The minute brings 6000 lines, of which 120 go to the
    // four, 30 to each, so 20 leaves some room.
    EXPECT_EQ(shown.size(), 7u);
    for (const auto& [channel, count] : shown) EXPECT_GE(count, 20) << channel;
}

TEST(Limits, ALineIsFilteredAgainstFiveThousandWords) {
    Random::seed(1);
    const auto randomText = [](int characters) {
        std::string text;
        for (int i = 0; i < characters; ++i) utf8::append(text, Random::between(0x4E00, 0x4E00 + 3000));
        return text;
    };
    std::vector<std::string> words, lines;
    // Words of 2 to 5 characters in turn.
    for (int i = 0; i < 5000; ++i) words.push_back(randomText(2 + i % 4));
    // Words at multiples of 4 have two characters, so each line has 100 characters with a listed
    // word in its middle, and the filter must change every one.
    for (int i = 0; i < 1000; ++i) lines.push_back(randomText(49) + words[4 * i] + randomText(49));
    const WordFilter filter(words);
    int hits = 0;
    const double cost = instructionsOf([&] {
        for (const std::string& line : lines) hits += filter.masked(line, "~@~") != line;
    });
    expectBelow(33, cost, "to filter a thousand lines");
    EXPECT_EQ(hits, 1000);
}

}  // namespace
}  // namespace vuro
