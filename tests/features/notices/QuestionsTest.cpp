/*
 * Checks the questions put to the player: which dialog appears, what ends it and which answer
 * leaves the client. In the ServerQuestion tests a script message goes in as if from the server, a
 * tap, a walk or the passing of time ends the question, and the requests that the test server
 * received show the outcome. The Dialogs tests open dialogs directly on the tips layer and look at
 * callbacks, signals and layout. Reading the answers also empties the server's request log, so the
 * order of taps, waits and reads matters.
 */
#include "core/constants/NodeTags.h"
#include "features/entry/InWorld.h"
#include "model/player/OwnPlayer.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "ui/page/GuideSignals.h"
#include "ui/scene/GameScene.h"
#include "ui/tips/tips.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TipsLayer& layer() { return TipsLayer::Instance(); }

class ServerQuestion : public testing::Test {
protected:
    // 2^60 + 1 needs more than the 53 bits of precision in a double, so an echo that passed
    // through one would come back changed and fail the comparison in answers().
    static constexpr int64_t kEcho = (int64_t{1} << 60) + 1;
    static constexpr int kYes = 1, kNo = 0;

    // The fixed fields are set after the caller's, so a test can't choose its own text, ret_fn or
    // cb. ret_fn names the script request that answers() looks for.
    void ask(std::string_view kind, std::initializer_list<Value::Entry> fields = {}) {
        Value record = Value::table(fields);
        record.set("text", "去吗？");
        record.set("ret_fn", "answer");
        record.set("cb", kEcho);
        game.sayScript(kind, record);
    }

    // Since it was last asked.
    std::vector<int> answers() {
        game.frames(2);
        std::vector<int> all;
        for (const Value& answer : game.server.receivedScripts("answer")) {
            EXPECT_EQ(answer["cb"].toInt64(), kEcho);
            all.push_back(answer["p1"].toInt());
        }
        // Drops the whole log, not just the answers, so a check on other requests has to come
        // before the call to answers().
        game.server.requests.clear();
        return all;
    }

    InWorld game;
};

TEST_F(ServerQuestion, CountsDownOnTheChosenButtonAndAnswersItself) {
    ask("Confirm_Ui", {{"time", 5}, {"choose", 1}});
    EXPECT_TRUE(game.seesText("去吗？"));
    EXPECT_EQ(game.textOf("txtSure"), "确定(5秒)");
    EXPECT_EQ(game.textOf("txtCancel"), "取消");
    // After 4.4 of 5 seconds 0.6 remain and the button reads 1, so seconds are rounded up. The
    // further 0.7 make 5.1 and pass the end.
    game.wait(4.4);
    EXPECT_EQ(game.textOf("txtSure"), "确定(1秒)");
    EXPECT_THAT(answers(), IsEmpty());
    game.wait(0.7);
    EXPECT_THAT(answers(), ElementsAre(kYes));
    EXPECT_FALSE(game.sees("btn_sure"));

    // With choose 2 the countdown moves to the cancel button, and running out means no instead of
    // yes.
    ask("Confirm_Ui", {{"time", 3}, {"choose", 2}});
    EXPECT_EQ(game.textOf("txtCancel"), "取消(3秒)");
    game.wait(3.1);
    EXPECT_THAT(answers(), ElementsAre(kNo));
}

TEST_F(ServerQuestion, ATapIsTheOnlyAnswerAndWithoutATimeItWaits) {
    ask("Confirm_Ui", {{"time", 3}, {"choose", 1}});
    game.tap("btn_cancel");
    // Outlasts the 3 seconds: a countdown still running after the tap would add a second answer.
    game.wait(4);
    EXPECT_THAT(answers(), ElementsAre(kNo));

    ask("Confirm_Ui", {{"time", 0}});
    game.touch({100, 300});
    game.wait(4);
    EXPECT_THAT(game.server.received(C2S_WALKTO), IsEmpty()) << "the touch got past the dialog";
    game.tap("btn_sure");
    EXPECT_THAT(answers(), ElementsAre(kYes));
}

TEST_F(ServerQuestion, IsNotAnsweredByATapThatWasOnItsWay) {
    ask("Confirm_Ui");
    // The touch comes right after the question, with no frames run by the test in between. It must
    // neither answer nor close the dialog, while a later tap on the same button does.
    game.touchAtOnce(Hands::findOnScreen("btn_sure")->worldBox().center());
    EXPECT_THAT(answers(), IsEmpty());
    EXPECT_TRUE(game.sees("btn_sure"));
    game.tap("btn_sure");
    EXPECT_THAT(answers(), ElementsAre(kYes));
}

TEST_F(ServerQuestion, WaitsForTheAnswerToTheOneBefore) {
    int bought = 0;
    layer().showWarning("是否花费100元宝？", [&] { ++bought; });
    for (const char* kind : {"Confirm_Ui", "Confirm_Ui_1", "Confirm_Ui_3"})
        ask(kind, {{"time", 3}, {"btn_a", "拒绝"}, {"btn_b", "同意"}});
    // Sent last but shown first once the warning is gone, ahead of the three questions sent before
    // it.
    game.sayScript("s2c_check_msg", Value::table({{"msg", "走吗？"}, {"no", "answer"}, {"dur", 3}}));
    // Longer than the 3 seconds of each waiting question, so this fails if a countdown runs before
    // its dialog is on screen.
    game.wait(7);
    EXPECT_TRUE(game.seesText("是否花费100元宝？"));
    EXPECT_THAT(answers(), IsEmpty());
    game.tap("btn_sure");
    EXPECT_EQ(bought, 1);
    EXPECT_TRUE(game.seesText("走吗？"));
    game.tap("btn_sure");
    // The three questions come up one after another, each with its full time: nothing after 2.5
    // seconds, an answer within about one more. As none of them names a choice, running out means
    // no.
    for (int left = 3; left > 0; --left) {
        EXPECT_TRUE(game.seesText("去吗？"));
        game.wait(2.5);
        EXPECT_THAT(answers(), IsEmpty());
        EXPECT_TRUE(game.waitUntil([&] { return !game.server.receivedScripts("answer").empty(); }, 1));
        EXPECT_THAT(answers(), ElementsAre(kNo));
    }
    EXPECT_FALSE(tips::getCurShowTips());
}

TEST_F(ServerQuestion, ATickedYesIsRememberedUntilTheNextLogin) {
    const auto tickAndTap = [&](int ticks, std::string_view button) {
        ask("Confirm_Ui_1");
        while (ticks-- > 0) game.tap("gouBtn");
        game.tap(button);
    };
    // A tick is kept only together with a yes. The first round ticks but says no, the second ticks
    // twice and so unticks, and both times the next question still needs a tap. The third ticks
    // once and says yes, so the fourth question is answered without a dialog.
    tickAndTap(1, "btn_cancel");
    tickAndTap(2, "btn_sure");
    tickAndTap(1, "btn_sure");
    EXPECT_THAT(answers(), ElementsAre(kNo, kYes, kYes));
    ask("Confirm_Ui_1");
    EXPECT_FALSE(game.sees("btn_sure"));
    EXPECT_THAT(answers(), ElementsAre(kYes));

    // Forgets the remembered yes, so the same kind of question opens its dialog again.
    GameScene::Instance().clearToReLogin();
    layer().showAlertByCountDown_1({.ret_fn = "answer"});
    EXPECT_TRUE(game.sees("btn_sure"));
}

TEST_F(ServerQuestion, WithoutADialogItIsAWordOverTheHeadAndWalkingAwaySaysNo) {
    const auto showsWord = [] { return ObjectManager::getSelfObject()->child(STATUSICON_TAG) != nullptr; };
    ask("Confirm_Ui_2");
    EXPECT_TRUE(showsWord());
    EXPECT_THAT(answers(), IsEmpty());
    // Two walks, yet exactly one no may be sent: the question is over after the first answer.
    for (const Vec2 ground : {Vec2(540, 340), Vec2(740, 340)}) {
        game.touch(ground);
        game.wait(1);
    }
    EXPECT_THAT(answers(), ElementsAre(kNo));
    EXPECT_FALSE(showsWord());
}

TEST_F(ServerQuestion, AButtonWithoutATextIsHiddenButItsTimeStillRuns) {
    // btn_b is left out, which hides the sure button, but choose 1 still points to it and the
    // timeout answers yes. The remaining button is expected at x 640.
    ask("Confirm_Ui_3", {{"time", 2}, {"choose", 1}, {"btn_a", "拒绝"}});
    EXPECT_FALSE(game.sees("btn_sure"));
    EXPECT_EQ(game.textOf("txtCancel"), "拒绝");
    EXPECT_NEAR(Hands::findOnScreen("btn_cancel")->worldBox().center().x, 640, 1);
    game.wait(2.1);
    EXPECT_THAT(answers(), ElementsAre(kYes));
}

TEST_F(ServerQuestion, ACheckSendsTheRequestThatIsNamedForTheAnswer) {
    const auto sent = [&](std::string_view request) { return game.server.receivedScripts(request).size(); };
    const Value check = Value::table({{"msg", "去吗？"}, {"yes", "go"}, {"no", "stay"}, {"dur", 3}});
    game.sayScript("s2c_check_msg", check);
    EXPECT_EQ(game.textOf("txtCancel"), "取消(3)");
    game.wait(3.2);
    EXPECT_EQ(sent("stay"), 1u);
    game.sayScript("s2c_check_msg", check);
    game.tap("btn_sure");
    // Without a msg no dialog opens and nothing is sent. The counts below are totals for the whole
    // test: one stay from the timeout, one go from the tap.
    game.sayScript("s2c_check_msg", Value::table({{"yes", "go"}}));
    EXPECT_FALSE(game.sees("btn_sure"));
    EXPECT_EQ(sent("go"), 1u);
    EXPECT_EQ(sent("stay"), 1u);
}

TEST_F(ServerQuestion, ArenaTriesAreBoughtOnlyWithPurchasesLeftAndEnoughIngots) {
    OwnPlayer::getInstance().mMeInfo.mGold = 50;
    // The first case fails on both counts but reports only the used up purchases, so those are
    // checked first. With 50 ingots a price of 51 is refused and a price of 50 is accepted, which
    // leaves one request.
    for (const auto& [left, price] : {std::pair(0, 51), {1, 51}, {1, 50}}) {
        game.sayScript("s2c_pvp_times_info", Value::table({{"leftTimes", left}, {"needCoin", price}}));
        game.tap("btn_sure");
    }
    EXPECT_THAT(game.takeNotices(), ElementsAre("今日的购买次数已满", "元宝不足"));
    game.frames(2);
    EXPECT_EQ(game.server.receivedScripts("vipBuyPVPtimes").size(), 1u);
}

TEST(Dialogs, HoweverOneEndsTheTutorialComesBackAndADialogOfItsCallbackStays) {
    Game game;
    std::vector<bool> told;
    const Subscription listening = guideSignals.screenFree.subscribe([&](bool free) { told.push_back(free); });
    const auto askAgain = [] { layer().showWarning("再问一次"); };
    const std::function<void()> endings[] = {[&] { game.tap("btn_sure"); }, [&] { game.tap("btn_cancel"); },
                                             [&] { game.wait(2.1); }};
    for (const auto& end : endings) {
        layer().showWarning(Confirm{.text = "问", .onSure = askAgain, .onCancel = askAgain, .timeout = 2});
        end();
        // Longer than the 2 seconds of the first dialog, whose timer must not close the one its
        // callback opened.
        game.wait(3);
        EXPECT_TRUE(game.seesText("再问一次"));
        tips::close();
        // Each dialog reports false when it takes the screen and true when it gives it back. The
        // true between the two false values shows that the first dialog is finished before its
        // callback opens the next.
        EXPECT_THAT(std::exchange(told, {}), ElementsAre(false, true, false, true));
    }
}

TEST(Dialogs, OnANarrowScreenALongTextLeavesTheButtonsInReachAndAllIsDimmed) {
    Game game({.frame = {1024, 768}});
    bool sure = false;
    layer().showWarning(std::string(3000, 'x'), [&] { sure = true; });
    const Rect dim = Hands::findOnScreen("dim")->worldBox();
    EXPECT_NEAR(dim.width, Director::windowSize().width, 1);
    EXPECT_NEAR(dim.height, Director::windowSize().height, 1);
    EXPECT_NEAR(dim.y, 0, 1);

    const Node& text = *layer().find("richmsg");
    const float before = text.worldBox().y;
    const Vec2 middle = Director::windowSize().center();
    // The text is too long for the dialog, so it has to scroll with the finger while the button
    // stays where it can be tapped.
    game.drag(middle, middle + Vec2(0, 100));
    EXPECT_GT(text.worldBox().y, before + 50);
    game.tap("btn_sure");
    EXPECT_TRUE(sure);
}

TEST(Dialogs, ASelectionTellsItsVisibleBoxesUnlessTheTimeRanOut) {
    using States = std::pair<std::optional<bool>, std::optional<bool>>;
    Game game;
    std::vector<States> told;
    const auto note = [&](std::optional<bool> first, std::optional<bool> second) { told.emplace_back(first, second); };
    // Only one box is given, so the second state stays empty throughout. The box starts ticked,
    // hence true on sure, and false on cancel after one tap. A timeout also goes to
    // cancelCallback, but with both states empty, which tells it apart from a cancel.
    const Selection options{.boxes = {Selection::Box{"自动购买", true}}, .cancelCallback = note, .timeout = 2};
    layer().showSelect("问", note, options);
    game.tap("btn_sure");
    layer().showSelect("问", {}, options);
    game.tap("CheckBox1");
    game.tap("btn_cancel");
    layer().showSelect("问", {}, options);
    game.wait(2.1);
    EXPECT_THAT(told, ElementsAre(States(true, {}), States(false, {}), States()));
}

}  // namespace
}  // namespace vuro
