/*
 * Checks what is drawn around the objects of the world: names, titles, scores, marks, speech
 * bubbles and body colours. Objects arrive from records, server messages are passed in by name
 * with tell, and chat lines go through ChatLines. The tests then look up the children of an object
 * by tag and compare positions, colours or counts, often after letting game time pass, because
 * several decorations move or expire.
 */
#include "config/rewards/TitleConf.h"
#include "core/KMTimer.h"
#include "core/func/Times.h"
#include "core/state/CrossServer.h"
#include "engine/widget/RichText2.h"
#include "engine/world/DRObjectManager.h"
#include "features/chat/ChatLines.h"
#include "world/looks/BubbleAnchor.h"
#include "world/looks/Looks.h"
#include "world/looks/NameLabel.h"
#include "world/map/MapManager.h"

namespace vuro {
namespace {

using Decorations = Looks;

struct DrawnDecorations : Looks {
    DrawnDecorations() : Looks(true) {}
};

TEST_F(DrawnDecorations, NamesOfPeopleWhoStandCloseCanAllBeRead) {
    constexpr int kFramesToSettle = 20;
    std::vector<const NameLabel*> names;
    for (int number = 2; number < 6; ++number) {
        ObjectRecord record = player(number);
        record.name = "独孤求败天下";
        // Shifts the four players by 8, 12, 16 and 20, close enough for their names to collide.
        record.walk.from->x += 4 * number;
        names.push_back(arrived(record).child<NameLabel>(NICKNAME_TAG));
    }
    // Names are moved apart over several frames, so the check waits for them to settle.
    for (int frame = 0; frame < kFramesToSettle; ++frame) game.frames(), game.shot("looks/names");
    const auto writing = [](const NameLabel& name) {
        const Rect box = name.worldBox();
        // Takes the lowering of the label out of its box and trims 3 from the sides, so that
        // touching margins do not count as an overlap.
        return Rect(box.x, box.y - name.lowered, box.width, box.height).grown(-3);
    };
    for (const NameLabel* one : names) {
        for (const NameLabel* other : names) EXPECT_TRUE(one == other || !writing(*one).intersects(writing(*other)));
    }
}

TEST_F(Decorations, NamesArePlainTextInTheColourOfTheirKind) {
    const Label& trader = *arrived(npc(4)).child<Label>(NICKNAME_TAG);
    EXPECT_EQ(trader.color(), Color(255, 255, 0));

    ObjectRecord record = player(5);
    record.name = "<img=\"a\">#red";
    const Label& name = *arrived(record).child<Label>(NICKNAME_TAG);
    EXPECT_EQ(name.text(), *record.name);
    for (const auto& [code, color] : {std::pair{1, Color(255, 0, 0)}, {2, {0, 255, 0}}, {3, {1, 254, 12}}}) {
        tell("S27", toJson(Value::table({{"oid", 5}, {"n_color", code}})));
        // A message without a colour must leave the one set just before.
        tell("S27", R"({"oid": 5})");
        EXPECT_EQ(name.color(), color);
    }
}

TEST_F(Decorations, ATitleIsAnEffectOrATextAndNeverBoth) {
    struct Case {
        TitleRecord title;
        bool effect, text;
    };
    BaseObject& object = arrived(player(5));
    // The cases run on one object, so each title also has to clear away what the one before it
    // left. An effect needs the exact name: a longer name, or a third value of 7, gives text
    // instead.
    for (const auto& [title, effect, text] :
         {Case{{3, "一代宗师"}, true, false}, Case{{3, "真一代宗师"}, false, true}, Case{{4, "青云帮主"}, true, false},
          Case{{4, "青云副帮主"}, false, true}, Case{{4, "青云帮主", 7}, false, true},
          Case{{0, "青云帮主"}, false, false}}) {
        object.decorations().setTitleInfo(title);
        EXPECT_EQ(object.decorations().CheckIsTitle(), effect) << title.name;
        EXPECT_EQ(object.child(TITLENAME_TAG) != nullptr, text) << title.name;
    }
}

TEST_F(Decorations, TheBrawlScoreReplacesTheTitleAndItsShieldRunsOut) {
    BaseObject& object = arrived(player(5));
    object.decorations().setTitleInfo(TitleRecord{3, "一代宗师"});
    // The score comes with a shield that ends 5 seconds from now. It is still there after 3
    // seconds and gone after 6.2, which leaves one child.
    tell("S328", toJson(Value::table({{"1", "5"}, {"2", 4}, {"3", 1}, {"4", Func::getCurServerTime() + 5}})));
    EXPECT_TRUE(game.seesText("4胜1负"));
    game.wait(3);
    EXPECT_EQ(object.child(KFDLD_TAG)->childCount(), 2);
    game.wait(3.2);
    EXPECT_EQ(object.child(KFDLD_TAG)->childCount(), 1);

    // On a cross-server map of type 31 the title that showed as an effect at first is refused.
    crossServer().g_KUAFU_SEV = true;
    MapManager::mapInfo = EnterMapRecord{.typeinfo = 31};
    object.decorations().setTitleInfo(TitleRecord{3, "一代宗师"});
    EXPECT_FALSE(object.decorations().CheckIsTitle());
}

TEST_F(Decorations, MarksFollowTheHeadAndMakeRoomForEachOther) {
    BaseObject& object = arrived(player(5));
    ObjectDecorations& marks = object.decorations();
    // Height above the scaled top of the object, so the numbers below hold for a body of whatever
    // size, also when mounted.
    const auto overHead = [&](Node::Tag tag) {
        return object.child(tag)->position().y - object.getObjectTopPos() * object.getAnimationScale();
    };
    // The status is shown before the other marks, so it has to move when they come and go: leader
    // flag 1 pushes it at least 40 above the leader mark.
    marks.showPlayerStatus(1);
    marks.SetLeaderFlag(2);
    EXPECT_NEAR(overHead(STATUSICON_TAG), 30, 0.01);
    marks.SetLeaderFlag(1);
    EXPECT_GE(overHead(STATUSICON_TAG), overHead(LEADER_TAG) + 40);
    marks.SetLeaderFlag({});
    marks.setTitleInfo(TitleRecord{3, "一代宗师"});
    object.riding().SetMount(kDeer);
    // The mount changes the height of the head, and the marks catch up with it in the following
    // frames.
    game.frames(2);
    EXPECT_NEAR(overHead(TITLENAME_TAGEFF), 10, 0.01);
    EXPECT_GE(overHead(STATUSICON_TAG), 50);
}

TEST_F(Decorations, ABubbleStandsAboveAllObjectsUntilItsTimeOrItsSpeakerIsGone) {
    BaseObject& speaker = arrived(player(5));
    const Node& layer = DRObjectManager::getInstance();
    const size_t quiet = layer.childCount();
    const auto say = [](std::string_view channel, const char* text) {
        // The sender is known by a player id, 100 more than the object id, so 105 speaks for
        // object 5.
        ChatLines::getInstance().addMsgData({.type = std::string(channel), .msg = text, .info = ChatSender{.id = 105}});
    };
    say(worldChannel, "远");
    EXPECT_FALSE(speaker.child(TALK_TAG));
    say(curChatChannel, "一句很长很长很长很长很长很长很长很长的话");
    EXPECT_GT(speaker.child<BubbleAnchor>(TALK_TAG)->bubble()->frameSize().height, 70);
    game.wait(6);
    // New words restart the time. The bubble is still there 9 seconds after them, 15 after the
    // first, and gone at 10.2.
    say(teamChatChannel, "好");
    const ChatBubble& bubble = *speaker.child<BubbleAnchor>(TALK_TAG)->bubble();
    EXPECT_EQ(bubble.frameSize(), Size(59, 70));
    // The bubble hangs in the last child of the object layer, not in the speaker, and is therefore
    // drawn over the objects.
    EXPECT_TRUE(bubble.isInside(*layer.children().back()));
    game.wait(9);
    EXPECT_EQ(layer.childCount(), quiet + 1);
    game.wait(1.2);
    EXPECT_EQ(layer.childCount(), quiet);

    say(curChatChannel, R"(<img="skin/window.png" w="1024" h="1024"><size=128>大大大大大大)");
    EXPECT_LT(speaker.child<BubbleAnchor>(TALK_TAG)->bubble()->frameSize().height, 400);
    speaker.destroyObject();
    // One less than before anyone spoke, since the bubble goes together with its speaker.
    EXPECT_EQ(layer.childCount(), quiet - 1);
}

TEST_F(Decorations, WordsOfPeopleWhoStandTogetherHaveTheirPlacesAtOnce) {
    std::vector<const Node*> bubbles;
    for (const int64_t oid : {5, 6, 7}) {
        const BaseObject& speaker = arrived(player(oid));
        ChatLines::getInstance().addMsgData(
            {.type = std::string(curChatChannel), .msg = "少侠留步", .info = ChatSender{.id = 100 + oid}});
        bubbles.push_back(speaker.child<BubbleAnchor>(TALK_TAG)->bubble()->parent());
    }
    const auto heights = [&] {
        Director::drawFrame();
        std::vector<float> all;
        for (const Node* bubble : bubbles) all.push_back(bubble->position().y);
        return all;
    };
    // The heights must differ in the first frame drawn and be the same in the next, so bubbles do
    // not slide into place as names do.
    const std::vector<float> first = heights();
    EXPECT_EQ(std::set(first.begin(), first.end()).size(), bubbles.size());
    EXPECT_EQ(heights(), first);
}

TEST_F(Decorations, ColourMessagesKeepToTheirRanges) {
    struct Case {
        const char *message, *data;
        int mode, value;
    };
    const PartSprite& body = *arrived(player(kMe)).body3D()->mSprite3D();
    // The rows build on each other, as they change one body. A rejected message therefore expects
    // the values of the row before: 361 and 404 are out of range, and a lone "1" in the last kind
    // of message is incomplete.
    for (const auto& [message, data, mode, value] : {
             Case{"S58", R"({"npc_oid": 1, "color": 360})", 2, 0},
             Case{"S58", R"({"npc_oid": 1})", 2, 0},
             Case{"S58", R"({"npc_oid": 1, "color": 361})", 0, 0},
             Case{"s2c_color_chg", R"({"1": "77"})", 1, 77},
             Case{"s2c_color_chg", R"({"1": 361})", 1, 77},
             Case{"s2c_color_chg_ref", R"({"1": 1})", 1, 77},
             Case{"s2c_color_chg_ref", R"({"1": 404, "2": 5})", 1, 77},
             Case{"s2c_color_chg_ref", R"({"1": 1, "2": 13})", 1, 13},
         }) {
        tell(message, data);
        EXPECT_EQ(std::pair(body.colorMode(), body.colorValue()), std::pair(mode, value)) << message << data;
    }
}

TEST_F(Decorations, TheTowersStatueTurnsToStoneEvenIfItComesLate) {
    // The message comes 2.5 seconds before the statue does, so the wish has to be remembered and
    // tried again. Once it is fulfilled the timer must stop, and a 0 under "22" brings back colour
    // and movement.
    tell("XST_S2C_MES_1", R"({"23": 77001, "22": 1})");
    game.wait(2.5);
    const PartSprite& body = *arrived(npc(4)).body3D()->mSprite3D();
    game.wait(1);
    EXPECT_EQ(body.colorMode(), 2);
    EXPECT_FALSE(body.hasActions());
    game.wait(2);
    EXPECT_FALSE(KMTimer::isTimerActive("xingShenTaDelayCall"));
    tell("XST_S2C_MES_1", R"({"23": 77001, "22": 0})");
    game.wait(1.2);
    EXPECT_NE(body.colorMode(), 2);
    EXPECT_TRUE(body.hasActions());
}

}  // namespace
}  // namespace vuro
