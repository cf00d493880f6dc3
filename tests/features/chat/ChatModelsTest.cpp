/*
 * Tests the working parts behind chat: picks that become markers and then links, the list of sent
 * lines, the filter and the pacing of shown lines, and the store that feeds the ticker. Mostly
 * they are called directly and their text or order is compared, with a game running where stored
 * settings or a panel are involved. State stays behind between the calls, so their order within a
 * test is part of what is checked.
 */
#include "core/func/UserSettings.h"
#include "features/chat/ChatData.h"
#include "features/chat/ChatGame.h"
#include "features/chat/StripFilter.h"
#include "features/chat/input/MessageBuilder.h"
#include "model/player/OwnPlayer.h"
#include "network/TChatSocket.h"

namespace vuro {
namespace {

using namespace MessageBuilder;

// The third value comes out as q in the link; left empty it becomes 0.
const ChatShowRecord kSword{11, 0, 0, "剑", g_CHAT_ITEM_TIPS}, kPill{12, 0, {}, "丹", g_CHAT_ITEM_TIPS},
    kPet{13, 0, {}, "狐", g_CHAT_PET_TIPS}, kListing{14, 0, 2, "甲", g_CHAT_CONSIGNMENT_TIPS};

TEST(MessageBuilder, APickReplacesOneOfItsKindAndOnlyMarkersThatStillStandBecomeLinks) {
    // The pill takes over the sword's place because both are of the item kind, while the pet and
    // the listing are added at the end.
    std::string text = checkChatShowItem(checkChatShowItem("看", kSword) + "外挂", kPet);
    text = checkChatShowItem(checkChatShowItem(text, kPill), kListing);
    EXPECT_EQ(text, "看【丹】外挂【狐】【甲】");

    // The pet was picked but its marker is gone, so it yields neither link nor oid. The banned
    // word is masked in msg and kept in nf_msg. Building uses up the picks, which is why the same
    // marker stays plain text the second time.
    const BuiltMessage built = buildChatShowSameItem("【丹】外挂【甲】");
    EXPECT_EQ(built.msg, R"(<func='{"oid":12,"type":1,"q":0}'>#cc002[丹]</color></func>~@~)"
                         R"(<func='{"id":14,"type":4,"q":2}'>#cc015[甲]</color></func>)");
    EXPECT_EQ(built.oids, "12,14");
    EXPECT_EQ(built.nf_msg, "【丹】外挂【甲】");
    EXPECT_EQ(buildChatShowSameItem("【丹】").msg, "【丹】");

    selectHistoryMsg({"【剑】", kSword.link()});
    EXPECT_EQ(buildChatShowSameItem("【剑】外挂").msg, kSword.link() + "~@~");
}

TEST(SentHistory, KeepsSixteenSparesThePinnedAndComesBackForItsRoleOnly) {
    const Game game;
    const auto& entries = SentHistory::historyMsgTb();
    OwnPlayer::getInstance().setCharId(42);
    SentHistory::addHistoryMsg({"<\"%>\\", kSword.link()});
    // Being the oldest, this entry would be the first to go if it were not pinned. The repeated 10
    // moves to the front: 10, then 20 to 11, then 9 to 6 make fifteen, and the pinned one is the
    // sixteenth.
    SentHistory::togglePin(0);
    for (int i = 1; i <= 20; ++i) SentHistory::addHistoryMsg({"话", valueToString(i)});
    SentHistory::addHistoryMsg({"话", "10"});
    ASSERT_EQ(entries.size(), 16u);
    EXPECT_EQ(entries[0].built + entries[1].built + entries[14].built, "10206");
    EXPECT_TRUE(entries.back().pinned);

    // A copy, because entries refers to the live table, which is loaded anew for each role. The
    // first entry's quote, brackets and backslash have to survive that trip.
    const std::vector<SentHistoryEntry> before = entries;
    OwnPlayer::getInstance().setCharId(43);
    SentHistory::getHistoryMsg();
    EXPECT_TRUE(entries.empty());
    OwnPlayer::getInstance().setCharId(42);
    SentHistory::getHistoryMsg();
    EXPECT_EQ(entries, before);

    // Index 15 is left out because toggling it would unpin it. With sixteen pinned entries nothing
    // can make room, so the new line is not taken.
    for (size_t i = 0; i < 15; ++i) SentHistory::togglePin(i);
    SentHistory::addHistoryMsg({"新", "新"});
    EXPECT_EQ(entries[0].built, "10");
}

TEST(StripFilter, FollowsTheStoredSwitchesAndTheLevelsOfARecruitingCall) {
    Game game;
    const auto passes = [](std::string channel, std::string text = {}) {
        return StripFilter::checkFilterChannel({.type = std::move(channel), .msg = std::move(text)});
    };
    // Two switches are stored and the others fall back to defaults; the panel later writes out
    // eight.
    setUserString("homeChatSetUpData", "0,1");
    StripFilter::initSetUpInfo();
    EXPECT_TRUE(!passes("5") && passes("1") && !passes("2") && passes("4") && passes("6"));

    UIManager::showUI("HomeChatSetupUI");
    game.tap("zdCheckBox");
    game.tap("xxBtn");
    EXPECT_TRUE(game.sees("npcPanel"));
    EXPECT_EQ(getUserString("homeChatSetUpData"), "0,1,0,0,0,0,1,0");
    OwnPlayer::getInstance().mMeInfo.mLevel = 45;
    EXPECT_TRUE(passes("4", R"({"la":45,"lb":50})"));
    // The range includes la and excludes lb: level 45 fits 45 to 50 but not 40 to 45. A call
    // without lb does not pass either.
    EXPECT_FALSE(passes("4", R"({"la":40,"lb":45})") || passes("4", R"({"la":40})"));
}

TEST(ChatPace, AFloodOnOneChannelKeepsNoOtherFromShowing) {
    Game game;
    const auto send = [](int channel) {
        chat(Value::table({{"type", channel}, {"wintype", wintype_win}, {"msg", "话"}}));
    };
    send(10);
    for (int i = 0; i < 200; ++i) send(5);
    game.wait(1);
    EXPECT_EQ(ChatGame::newest(jobChatChannel), "话");
    EXPECT_EQ(ChatGame::newest(worldChannel), "话");
}

TEST(ChatData, KeepsTheLast26AndHandsTheTickerOneAtATime) {
    const ChatGame game(1);
    ChatData& store = ChatData::getInstance();
    std::string ticker;
    const Subscription showing =
        store.showChatMsg.subscribe([&](const ChatData::Entry& entry) { ticker += entry.contentTxt; });
    store.addMsgData({"nowhere", "x"});
    // Of 27 lines the first is dropped, and here the oldest stands in front, unlike in ChatLines.
    // The ticker shows 1 as it arrives and holds the rest back until asked, which then yields 2.
    for (int i = 1; i <= 27; ++i) store.addMsgData({"private", valueToString(i), "甲", 7});
    EXPECT_EQ(store.data["private"].front().contentTxt, "2");
    EXPECT_EQ(store.privateData[7].size(), 26u);
    EXPECT_TRUE(store.privateTipsData.empty());
    store.showHomeUIChatMsg();
    EXPECT_EQ(ticker, "12");
}

}  // namespace
}  // namespace vuro
