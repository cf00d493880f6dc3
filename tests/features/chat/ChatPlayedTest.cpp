/*
 * Plays chat through the real screens: the tests tap buttons, type, drag and turn the wheel, then
 * compare what the client shows with what the test server or a second player received. Peers speak
 * through that server, so a line passes the server's handling before it reaches the client. Where
 * just the list or the ticker matters, lines are put into ChatLines directly, which avoids the
 * speaking pauses. Requests and pictures arrive over several frames, hence the waits between an
 * action and its check. Notices are taken out as they are read, so a test that compares them
 * exactly depends on earlier ones having been taken.
 */
#include "config/items/ItemsConf.h"
#include "core/Settings.h"
#include "core/constants/NodeTags.h"
#include "core/state/FightState.h"
#include "core/state/TesterFlags.h"
#include "engine/widget/ScrollView.h"
#include "features/battle/Fights.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"
#include "features/chat/ChatGame.h"
#include "features/chat/ChatLinks.h"
#include "features/chat/PlayerCards.h"
#include "features/chat/input/SentHistory.h"
#include "features/chat/input/TesterCommands.h"
#include "features/home/Home.h"
#include "features/voice/Playback.h"
#include "model/guild/Guild.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "server/features/Pets.h"
#include "server/features/battle/Fights.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Cards.h"
#include "support/CallLog.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "world/looks/BubbleAnchor.h"
#include "world/map/MapManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The badge is a child node that exists while it is lit, so its presence is the state.
bool chatButtonIsLit() { return Home::getChild("btnChat")->child(Func::kRedCircleTag) != nullptr; }

TEST(ChatPlayed, ALineWithEmoticonItemAndMentionArrivesLightsTheBadgeAndOpensTheItem) {
    ChatGame game(60, {.draw = true});
    Peer other(game.server, "叶小满");
    other.enter();
    game.formTeam();
    const ItemRecord piece = other.role().state<server::Belongings>().items.begin()->second;
    const std::string name(ItemsConf::getItemsDataByItemId(piece.id)->name);
    // The link carries a false name on purpose. The tip opened from it further down must show the
    // name from the item table instead.
    const ChatShowRecord shown{.oid = piece.oid, .name = "假名", .funcType = g_CHAT_ITEM_TIPS};

    // This name merely begins with the player's own, so matching by prefix would light the badge
    // wrongly.
    peerSays(other, 2, mentionMark("程远山子") + "不是你");
    game.wait(1);
    EXPECT_FALSE(chatButtonIsLit());
    peerSays(other, 2, mentionMark("程远山") + "#12" + shown.link());
    game.wait(0.5);
    EXPECT_TRUE(chatButtonIsLit());
    // The emoticon code #12 has been turned into picture markup by the time the line is on the
    // home screen.
    EXPECT_TRUE(game.seesText("<em4=\"12,"));
    game.shot("chat/home");

    game.tap("btnChat");
    EXPECT_FALSE(chatButtonIsLit());
    game.shot("chat/mentioned");
    game.tap("callTipsImg");
    game.tap("btnLocate");
    EXPECT_EQ(ChatLines::getInstance().curChannel, teamChatChannel);
    EXPECT_FALSE(game.sees("callTipsPanel"));
    ASSERT_TRUE(game.tapLink([] { return UIManager::isShow("EquipTips"); }));
    EXPECT_EQ(game.textOf("txtName"), name);
    game.shot("chat/shown-item");

    UIManager::showUI("CallMsgUI");
    const auto hear = [&] {
        peerSays(other, 2, mentionMark("程远山") + "还在吗");
        game.wait(0.5);
    };
    // Enough mentions to make the list scroll. The minimum offset is its top, where it stays while
    // new ones arrive; at the bottom the offset is 0, and a further mention must not move it.
    for (int i = 0; i < 4; ++i) hear();
    auto& mentions = dynamic_cast<ScrollView&>(*Hands::findOnScreen("msgScrollView"));
    EXPECT_EQ(mentions.getContentOffset(), mentions.minOffset());
    mentions.jumpToBottom();
    hear();
    EXPECT_EQ(mentions.getContentOffset().y, 0) << "the one that is being read stays";
}

TEST(ChatPlayed, ThePlayerComposesFromPicksAndTheOtherHearsIt) {
    ChatGame game(60, {.draw = true});
    Peer other(game.server, "叶小满");
    other.enter();
    game.formTeam();
    const int64_t pet = server::petsOf(game.server.player().role).front().oid;
    game.tap("btnChat");
    game.tap("dwBtn");
    game.tap("callBtn");
    game.tap("candidate1");
    game.wait(0.2);
    // The typed text holds markup and a banned word. What the other player receives goes straight
    // from the mention to the text, with the markup gone and the word masked.
    game.type("input", "<img=#red卖外挂");
    game.tap("faceBtn");
    game.tap("face13");
    game.shot("chat/faces");
    game.tap("itemBtn");
    const ItemRecord piece = *BackpackData::getRoleWeapon();
    game.shot("chat/items");
    game.tap(valueToString("item", piece.id));
    // Picking an item also opens its tip. That closing it succeeds proves it was open, and it
    // clears the way to the pet button.
    EXPECT_TRUE(UIManager::closeUI("EquipTips"));
    game.tap("petBtn");
    game.shot("chat/pets");
    game.tap("card1");
    game.tap("sendBtn");
    game.wait(1.2);

    const std::vector<std::string> heard = heardBy(other);
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_THAT(heard[0],
                testing::StartsWith(valueToString("#cc018@叶小满 #cc000卖~@~#13<func='{\"oid\":", piece.oid)));
    EXPECT_THAT(heard[0], HasSubstr("\"type\":2}'>#cc002["));
    EXPECT_EQ(game.newest(teamChatChannel), heard[0]);
    // A line that went out leaves both the text and the mention empty, in contrast to a refused
    // one.
    EXPECT_EQ(game.composer().sendMsg() + game.composer().callPlayerMsg(), "");

    game.say("好");
    game.wait(1);
    game.tap("faceBtn");
    game.tap("historyBtn");
    game.shot("chat/history");
    // The list runs newest first, so the second entry is the long line sent before the short one.
    // It goes out again with its links but without the mention.
    game.tap("history2");
    game.tap("sendBtn");
    game.wait(0.5);
    EXPECT_THAT(heardBy(other), ElementsAre("好", heard[0].substr(mentionMark("叶小满").size())));

    game.wait(1);
    other.forget();
    game.tap("faceBtn");
    game.tap("itemBtn");
    game.tap(valueToString("item", piece.id));
    EXPECT_TRUE(UIManager::isShow("EquipTips"));
    game.tap("sendBtn");
    game.wait(0.5);
    EXPECT_THAT(heardBy(other), ElementsAre(HasSubstr(valueToString(piece.oid)))) << "the tip doesn't hold it up";
    game.shot("chat/own-lines");

    // A pet link leads away from chat: the pet's window opens once the data is there, and the chat
    // panel has closed.
    OnClickLink(valueToString(R"({"type":2,"oid":)", pet, "}"));
    EXPECT_TRUE(game.waitUntil([] { return UIManager::isShow("PetInfoUI"); }));
    EXPECT_FALSE(UIManager::isShow("ChatPanel"));
}

TEST(ChatPlayed, ARefusedLineStaysInTheInputAndStartsNoPause) {
    ChatGame game(20);
    game.tap("chatStrip");
    std::string fifty;
    for (int i = 0; i < 50; ++i) fifty += "字";
    // Says a text and returns the first notice, or an empty string if there was none. On the way
    // it checks the rule that a refused text stays in the input and an accepted one leaves it
    // empty.
    const auto refusalOf = [&](const std::string& text) {
        game.say(text);
        const auto notices = game.takeNotices();
        EXPECT_EQ(game.composer().sendMsg(), notices.empty() ? "" : text);
        return notices.empty() ? "" : notices[0];
    };
    EXPECT_THAT(refusalOf(fifty + "a"), HasSubstr("输入内容不得超过50个汉字"));
    // Accepted right after the refusal, which shows that a refused line starts no pause.
    EXPECT_EQ(refusalOf(fifty), "");
    EXPECT_EQ(game.newest(worldChannel), fifty);
    EXPECT_THAT(refusalOf(fifty), HasSubstr("不能重复发送相同内容"));
    // The pause of 45 seconds runs from the accepted line, and the refused repeat did not restart
    // it: after 9 seconds 36 are left.
    Clock::advance(9);
    EXPECT_THAT(refusalOf("再说"), HasSubstr("世界频道发言时间间隔为45秒\n还剩36秒才能发言。"));
    // Level 20 is enough for the world channel but not for this one, and the refusal comes before
    // the text leaves the input.
    game.tap("dqBtn");
    EXPECT_THAT(refusalOf("再说"), HasSubstr("等级未到40级无法在当前频道说话"));
    game.tap("bpBtn");
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("请先加入帮派才能进行帮派聊天")));

    game.tap("hideBtn");
    game.wait(0.4);
    game.tap("btnChat");
    // The refused text outlives the closing of the panel.
    EXPECT_EQ(game.composer().sendMsg(), "再说");
    game.tap("zyBtn");
    game.type("input", "回车\\");
    game.composer().openKeyboard();
    // Enter sends just as the button does, and a backslash at the end must arrive unchanged.
    game.press(Key::Enter);
    game.wait(0.6);
    EXPECT_THAT(game.newest(jobChatChannel), testing::EndsWith("回车\\"));
}

TEST(ChatPlayed, ADragLocksTheListAndAPullPastTheTopShowsWhatHasCome) {
    ChatGame game;
    const auto add = [](int count) {
        for (int i = 0; i < count; ++i)
            ChatLines::getInstance().addMsgData({.type = "5", .msg = "话", .info = ChatSender{.id = 7, .name = "甲"}});
    };
    add(10);
    game.tap("btnChat");
    const auto& list = dynamic_cast<ScrollView&>(*Hands::findOnScreen("chatView"));
    const float height = list.innerSize().height;
    // A short drag away from the top is enough to lock the list. Lines that come now are counted
    // and not laid out, so the height stays the same.
    game.drag({450, 300}, {450, 340}, 20);
    add(3);
    game.wait(1);
    EXPECT_EQ(game.textOf("tipsCntLabel"), "3条未读消息");
    EXPECT_EQ(list.innerSize().height, height);

    // Tapping the panel takes in the three waiting lines and starts the count afresh, but the list
    // remains locked: the next 60 are counted as 60, not 63.
    game.tap("lockTipsPanel");
    EXPECT_GT(list.innerSize().height, height);
    add(60);
    EXPECT_EQ(game.textOf("tipsCntLabel"), "60条未读消息");
    game.drag({450, 500}, {450, 300}, 20);
    game.wait(1);
    EXPECT_FALSE(game.sees("lockTipsPanel"));
    // 73 lines were added and 51 are kept. The height was first measured with ten lines, so a
    // tenth of it is one line.
    EXPECT_FLOAT_EQ(list.innerSize().height, height / 10 * 51);
    // The pull has brought in the new lines above the reader without throwing the view to the top.
    EXPECT_GT(list.getContentOffset().y, list.minOffset().y);
}

TEST(ChatPlayed, TheWheelLocksAndUnlocksTheListLikeAFinger) {
    ChatGame game;
    const auto add = [](int count) {
        for (int i = 0; i < count; ++i)
            ChatLines::getInstance().addMsgData({.type = "5", .msg = "话", .info = ChatSender{.id = 7, .name = "甲"}});
    };
    add(30);
    game.tap("btnChat");
    const auto& list = dynamic_cast<ScrollView&>(*Hands::findOnScreen("chatView"));
    // Turns the wheel over the middle of the list, lets two lines come in and returns the distance
    // from the top. The waits let the scrolling finish before and after the lines arrive.
    const auto turnAndHear = [&](float notches) {
        Director::inject({.kind = InputEvent::Kind::Wheel, .point = list.worldBox().center(), .wheel = notches});
        game.wait(0.5);
        add(2);
        game.wait(0.5);
        return list.getContentOffset().y - list.minOffset().y;
    };
    // A notch moves the list by 80. Two down give 160 and one up leaves 80, and as two lines came
    // each time, four are unread. Two more up would reach past the top, which unlocks the list;
    // from then on it stays at the top, at distance 0.
    EXPECT_EQ(turnAndHear(-2), 160);
    EXPECT_EQ(turnAndHear(1), 80) << "on the way up it stays locked";
    EXPECT_EQ(game.textOf("tipsCntLabel"), "4条未读消息");
    turnAndHear(2);
    EXPECT_FALSE(game.sees("lockTipsPanel"));
    EXPECT_EQ(turnAndHear(1), 0);
}

TEST(ChatPlayed, AHeadAsksForTheCardOrMentionsAndAVoiceLinePlays) {
    ChatGame game;
    Peer other(game.server, "叶小满");
    other.enter();
    game.formTeam();
    peerSays(other, 2, "soundInput_key1_3_你好", Value::table({{"talk", 2}}));
    game.tap("btnChat");
    game.tap("dwBtn");
    game.wait(0.3);
    // The touch lands just inside the lower left corner of the text, where the link of the voice
    // line begins.
    game.touch(Hands::findOnScreen("_richText")->worldBox().origin() + Vec2(20, 15));
    EXPECT_EQ(SoundRecMng::playKey(), "key1");
    SoundRecMng::stopAll();
    game.tap("yuYinBtn");
    game.tap("yuYinBtn");
    game.wait(1);
    EXPECT_THAT(game.takeNotices(), ElementsAre("没有启动录音引擎，无法录音(1)。",
                                                HasSubstr("队伍频道发言时间间隔为5秒\n还剩2才能发言。")));

    // A drag from a point to itself over 40 frames is a long press. It has to give the mention
    // without also asking for the card, which the short touch then does.
    const Vec2 head = Hands::findOnScreen("chatView")->find("head")->worldBox().center();
    game.drag(head, head, 40);
    EXPECT_EQ(game.composer().callPlayerMsg(), mentionMark("叶小满"));
    EXPECT_THAT(game.server.received(C2S_PLAYER_CARD), IsEmpty());
    game.touch(head);
    game.wait(0.2);
    EXPECT_THAT(game.server.received(C2S_PLAYER_CARD),
                ElementsAre(Value::table({{"ui", g_CHAT_PLAYER_OP_UI}, {"cid", other.role().charid}})));

    std::vector<std::string> cards;
    // Asking for one's own card calls nothing back, so of the two requests just the other player's
    // name arrives. The list has to outlive the wait, as the callbacks refer to it.
    for (const int64_t id : {game.server.player().role.charid, other.role().charid})
        PlayerCards::C2S_PLAYER_CARD(g_FACTION_PLAYER_OP_UI, id, {},
                                     [&](const PlayerCard& card) { cards.push_back(card.name); });
    game.wait(0.3);
    EXPECT_THAT(cards, ElementsAre("叶小满"));
}

TEST(ChatPlayed, TheLoudspeakerCostsItsItemAndRunsInTheTicker) {
    ChatGame game(60, {.draw = true});
    // Without the item the send button leads to a prompt and nothing is sent.
    game.tap("btnLaba");
    game.tap("fsBtn");
    EXPECT_TRUE(game.seesText("您当前没有传音符道具"));
    game.tap("btn_cancel");
    server::grant(game.server.player(), server::Goods::item(g_ITEM_XIAO_LA_BA, 2));
    game.wait(0.5);
    EXPECT_EQ(game.textOf("numLabel"), "（当前喇叭数量：2）");
    game.type("input", "各位侠士，今晚戌时在西岐城门口集合，不见不散");
    game.tap("faceBtn");
    game.shot("chat/loudspeaker");
    // Sending closes the face panel along with the loudspeaker window and uses up one of the two
    // items.
    game.tap("fsBtn");
    game.wait(4);
    EXPECT_FALSE(UIManager::isShow("DaLaBaChatUI") || UIManager::isShow("FacePanel"));
    EXPECT_EQ(BackpackData::getCountByItemId(g_ITEM_XIAO_LA_BA), 1);
    ASSERT_TRUE(game.sees("rollMsgPanel"));
    // The text runs in from the right, so a small x shows that it has been moving.
    EXPECT_LT(Home::getChild("marquee")->position().x, 200);
    game.shot("chat/ticker");

    // Put in directly, these shouts need no items and meet no pause.
    const auto shout = [] {
        ChatLines::getInstance().addMsgData({.type = "5", .wintype = wintype_daLaBa, .msg = "喊"});
    };
    game.tap("changBtn");
    game.wait(0.5);
    for (int i = 0; i < 55; ++i) shout();
    EXPECT_FALSE(game.sees("rollMsgPanel"));
    // The unfolded ticker keeps 50 of the 55 shouts.
    EXPECT_EQ(dynamic_cast<ScrollView*>(Hands::findOnScreen("chatScrollView"))->content().childCount(), 50u);
    game.shot("chat/ticker-open");
    homeSignals.mapShown(false);
    EXPECT_TRUE(game.sees("rollMsgPanel")) << "unfolded it would lie over the fight";
    homeSignals.mapShown(true);
    game.tap("changBtn");
    game.wait(0.5);
    // Speeds up the panel's own time a hundredfold, so that the 0.6 seconds below count as a
    // minute and the idle ticker hides. The next shout has to bring it back.
    Home::getChild("changBtn")->parent()->parent()->setTimeScale(100);
    game.wait(0.6);
    EXPECT_FALSE(game.sees("changBtn"));
    shout();
    EXPECT_TRUE(game.sees("marquee"));
}

TEST(ChatPlayed, AnItemUnlocksABubbleThatTheNextLineWears) {
    ChatGame game(60, {.draw = true});
    game.tap("btnChat");
    game.tap("faceBtn");
    game.tap("qiPaoBtn");
    // This bubble belongs to card holders, so the first try ends in a notice; after the month card
    // is given the same tap succeeds.
    game.tap("bubble2__choose");
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("成为月卡年卡用户")));
    server::extendCard(game.server.player(), server::CardKind::Month);
    game.tap("downBtn");
    game.wait(0.5);
    game.tap("faceBtn");
    game.wait(0.5);
    game.tap("bubble2__choose");
    game.wait(0.5);
    // Asks the server for the line it would write, which shows that the choice is stored there and
    // not just drawn.
    EXPECT_EQ(server::chatLine(server::ChatChannel::World, game.server.player().role, "")["info"]["qp"], 2);
    game.takeNotices();
    game.tap("bubble10__unlock");
    // Nothing has been selected yet, so using is refused and the item is not spent.
    game.tap("btnUse");
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("请选择需要使用的道具")));
    game.tap("item25002");
    UIManager::closeUI("ItemTips");
    game.tap("btnUse");
    game.wait(1.5);
    EXPECT_EQ(BackpackData::getCountByItemId(25002), 0);
    EXPECT_THAT(game.textOf("bubble10__time"), testing::AnyOf("7天0时", "6天23时"));  // a second may have turned
    game.tap("bubble10__choose");
    game.wait(4);
    game.shot("chat/bubbles");
    game.say("好看吗");
    EXPECT_EQ(ChatLines::getInstance().history(worldChannel).front().info->qp, 10);
    // Eight days pass the seven that the item gave. The line falls back to bubble 1, not to the
    // earlier choice 2.
    Clock::setWall(Clock::wall() + 8 * 86400);
    EXPECT_EQ(server::chatLine(server::ChatChannel::World, game.server.player().role, "")["info"]["qp"], 1);
}

TEST(ChatPlayed, AGuildMemberWhoIsMentionedAnswersInKind) {
    ChatGame game(60, {.draw = true});
    // No peer is created here, so the guild members who can be mentioned and who answer have to
    // come from the server itself.
    game.server.options.inhabited = true;
    NetSendScript("c2s_faction_list");
    NetSendScript("c2s_apply_faction", Value::table({{"id", 1002}}));
    ASSERT_TRUE(game.waitUntil(Guild::IsJoinFaction));
    game.tap("btnBangChat");
    game.tap("callBtn");
    game.tap("candidate1");
    game.wait(0.5);
    game.say("在吗");
    ASSERT_TRUE(game.waitFor("callTipsImg"));
    game.tap("callTipsImg");
    game.wait(0.5);
    game.shot("chat/mentioned");
    game.tap("btnReply");
    EXPECT_TRUE(game.sees("sendBtn"));
}

TEST(ChatPlayed, AnOwnLongLineKeepsClearOfTheButtonsAndTheTicker) {
    ChatGame game(60, {.draw = true});
    UIManager::showUI("ChatPanel");
    game.tap("dqBtn");
    game.say("有没有人一起去打幽冥洞府？缺一个医生和一个射手，要求五十级以上，来的快点，过时不候！");
    UIManager::closeUI("ChatPanel");
    game.wait(0.5);
    game.shot("chat/long-bubble");
    const ChatBubble& bubble = *ObjectMng::getSelfObject()->child<BubbleAnchor>(TALK_TAG)->bubble();
    const Size frame = bubble.frameSize();
    // A frame this high means that the text has wrapped.
    EXPECT_GT(frame.height, 120);
    // The bubble's origin is its middle, so half the height up is the top edge, and half the width
    // to either side gives the left and right edges.
    EXPECT_LT(bubble.toWorld({0, frame.height / 2}).y, 530);
    EXPECT_GT(bubble.toWorld({-frame.width / 2, 0}).x, 640) << "it stands on its speaker";
    // There is no room to the right here, so the bubble has to change sides: its right edge must
    // end left of the speaker. It is read through the same reference, so it must live through the
    // transfer.
    game.server.world.transfer(game.server.player(), {1001, {263, 60}});  // at the map's right edge
    game.wait(1);
    EXPECT_LT(bubble.toWorld({frame.width / 2, 0}).x, ObjectMng::getSelfObject()->toWorld({}).x);
}

TEST(ChatPlayed, InABattleTheBubbleStandsOverTheFighter) {
    ChatGame game;
    server::fightMonsters(game.server.player(), {10001}, [](server::Player&, bool) {});
    ASSERT_TRUE(game.waitUntil(Fights::isShown));
    game.wait(1);
    UIManager::showUI("ChatPanel");
    game.tap("dqBtn");
    game.say("看招");
    const TFighter* own = TCombat::getActorByCharid(game.server.player().role.charid);
    ASSERT_TRUE(own);
    // In a fight the bubble hangs on the fighter's sprite instead of on the figure on the map.
    EXPECT_TRUE(own->Sprite->find(FighterMarks::kTalkTag));

    OnClickLink("map|1002");
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("战斗不能使用此功能")));
}

TEST(ChatPlayed, LinksDoWhatTheirKindSaysAndNothingElse) {
    ChatGame game;
    // Drops what entering the game has already sent, so that the check for no requests sees the
    // clicks alone.
    game.server.requests.clear();
    // Payloads that are empty, broken, of a kind that does nothing here or short of a value. Type
    // 9 without an id and type 11 without a charId are idle, while the complete ones further down
    // are sent.
    for (const char* idle : {"", "map", "{", "{x}", "{\"type\":8}", "{\"type\":9}", "soundInput|a|3", "fct_jn|x",
                             "npc|0", "npc|1_2", "ui_BackpackUI|1", "{\"type\":11,\"newsId\":1}"})
        OnClickLink(idle);
    // Even idle clicks start the pause between clicks, which is over 0.6 seconds later.
    EXPECT_FALSE(checkClickLinkTime());
    game.wait(0.6);
    EXPECT_TRUE(checkClickLinkTime());
    EXPECT_THAT(game.server.received(C2S_SCRIPT_DEAL), IsEmpty());

    // A link to the map one is already on gives a notice instead of a transfer request.
    OnClickLink(valueToString("map|", MapManager::mMapId));
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("你已在目标地图")));
    const std::tuple<const char*, const char*, Value> cases[] = {
        {R"({"type":9,"id":5})", "c2s_apply_team", Value::table({{"id", 5}})},
        {"fct_jn|6", "c2s_apply_faction", Value::table({{"id", 6}})},
        {R"({"type":3,"oid":7})", "L_C2S_M_47", Value::table({{"code", 200}, {"1", 7}})},
        {R"({"type":11,"newsId":1,"charId":2})", "L_C2S_M_28",
         Value::table({{"code", 8}, {"news_id", 1}, {"charid", 2}})},
        {"map|1002", "c2s_task_transfer", Value::table({{"id", 1002}})},
    };
    for (const auto& [payload, request, data] : cases) {
        OnClickLink(payload, LinkSurface::ChatCell);
        game.frames(3);
        EXPECT_THAT(game.server.receivedScripts(request), ElementsAre(data)) << payload;
    }
}

TEST(ChatPlayed, TestersCommandsAreNotSent) {
    ChatGame game;
    // Both are accepted as commands, but the unknown value leaves the flag as the first one set
    // it.
    EXPECT_TRUE(testerLocalCmd("##switchmovelog|open") && testerLocalCmd("##switchmovelog|maybe"));
    EXPECT_TRUE(testerFlags().g_log_moveinfo);
    EXPECT_FALSE(testerLocalCmd("##crash") || testerLocalCmd2("##crash"));
    settings().g_ShowErrorLog = true;
    game.tap("btnChat");
    // Of the seven texts a single one goes out as chat. #f2 is sent as a script request with the
    // id 2 instead.
    for (const char* text : {"##crash", "##42", "###1120", "##setuicolor|gray|1", "##showmem", "#f2", "#12"})
        game.say(text);
    EXPECT_EQ(game.server.received(C2S_SAY).size(), 1u);
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_3_1"), ElementsAre(Value::table({{"id", 2}})));
    game.say("##yiy 3");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("还没到领取红包时间"); }));
    game.say("##rs");
    EXPECT_TRUE(UIManager::isShow("TestRanseUI"));
}

}  // namespace
}  // namespace vuro
