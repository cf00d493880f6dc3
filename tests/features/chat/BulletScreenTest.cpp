/*
 * Checks the comments that fly over a story scene, from typing one to its return in the next
 * showing. The first case goes through the chat controls with a real server, and the second calls
 * the screen directly with server codes and comment lists.
 */
#include "core/state/MyInfo.h"
#include "features/chat/ChatGame.h"
#include "features/chat/bullets/BulletScreenUI.h"
#include "features/story/stage.h"

namespace vuro {
namespace {

constexpr int kStoryWithoutRows = 9999;

size_t flying() { return BulletScreenUI::getInstance().get<Node>("lanes").childCount(); }

TEST(BulletScreen, ACommentFliesAtOnceAndAgainAtItsMomentOfTheNextShowing) {
    ChatGame game(1, {.draw = true});
    ASSERT_TRUE(stage::init(1));
    ASSERT_TRUE(game.waitFor("inputField"));
    game.wait(2);
    // The tag must arrive escaped, so that it is shown as text and not obeyed, and the word after
    // it must come out masked as ~@~.
    game.type("inputField", "<u>外挂#12");
    game.tap("ButtonColor");
    game.tap("swatch_lv");
    game.tap("btnSend");
    game.wait(3);
    EXPECT_TRUE(game.seesText("<color=0x00FF00FF><shadow>&lt;u&gt;~@~<em4"));
    game.tap("ButtonColor");
    game.shot("chat/bullets");
    stage::close();
    EXPECT_FALSE(UIManager::isShow("BulletScreenUI"));

    BulletScreenUI::getInstance().showBulletScreen(1);
    // The comment was typed more than 2 seconds into the scene, so it may not appear at 1.5
    // seconds but must by 3.
    game.wait(1.5);
    EXPECT_FALSE(game.seesText("~@~"));
    game.wait(1.5);
    EXPECT_TRUE(game.seesText("&lt;u&gt;~@~"));
}

TEST(BulletScreen, FollowsTheServersSwitchAndDropsWhatFindsNoLaneButThePlayersOwn) {
    Game game;
    MyInfo.charid = 5;
    BulletScreenUI& screen = BulletScreenUI::getInstance();
    // One screen goes through the codes in turn, so each also has to undo the one before: 2 shuts
    // what 101 opened.
    for (const auto& [code, opens] : {std::pair(3, false), {102, false}, {101, true}, {2, false}, {0, true}}) {
        screen.closeBullet(code);
        screen.showBulletScreen(kStoryWithoutRows);
        EXPECT_EQ(screen.IsShow(), opens) << code;
    }

    // Neither comment can fly, as one has no moment and the other no text.
    Value comments = Value::list({Value::table({{"msg", "无时"}}), Value::table({{"msg", ""}, {"tmpos", 0}})});
    screen.procSvrProtocol(comments);
    game.frames(3);
    EXPECT_EQ(flying(), 0u);
    comments.append(Value::table({{"msg", "我的"}, {"tmpos", 1}, {"charid", 5}}));
    for (int i = 0; i < 20; ++i) comments.append(Value::table({{"msg", "别人的"}, {"tmpos", 0}}));
    screen.procSvrProtocol(comments);
    game.frames(3);
    // Of the twenty-one usable comments seventeen are in flight, so four of them are not.
    EXPECT_EQ(flying(), 17u);
    game.wait(15);
    EXPECT_EQ(flying(), 0u);
}

}  // namespace
}  // namespace vuro
