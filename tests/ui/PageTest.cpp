#include "base/Log.h"
#include "core/Features.h"
#include "core/audio/AudioMananger.h"
#include "core/audio/DRAudioEngine.h"
#include "engine/io/Files.h"
#include "engine/widget/Panel.h"
#include "support/Game.h"
#include "ui/page/BasePage.h"
#include "ui/page/BaseSubPage.h"
#include "ui/page/ButtonSounds.h"
#include "ui/page/OpenPages.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/scene/GameScene.h"

namespace vuro {

void registerPages(Features&);

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

std::vector<std::string> events;
Signal<int> modelChanged;

class Tab final : public SubPage<Tab> {
public:
    Tab() : SubPage("Tab") { setLayout(""); }

private:
    void AfterCreate() override { events.push_back("tab built"); }
    void BeforeClose() override { events.push_back("tab closes"); }
    void Reset() override { events.push_back("tab reset"); }
    void updateVisible() override { events.push_back(IsShow() ? "tab shown" : "tab hidden"); }
};

template <char Letter, bool Stacked = false>
class Sample final : public Page<Sample<Letter, Stacked>> {
public:
    Sample() : Page<Sample>(std::string(1, Letter)) {
        this->setLayout("Sample");
        if (Stacked) this->setStackPage();
    }
    int add(int first, std::optional<int> second) const { return first + second.value_or(100); }
    using Page<Sample>::button;
    using Page<Sample>::setLayout;

    bool fails = false;
    Value stackData;

private:
    void note(const Value& what) { events.push_back(valueToString(this->GetClassName(), " ", what)); }
    void AfterCreate() override {
        this->watch(modelChanged, [this](int number) { note(number); });
        if (fails) this->get("noSuchWidget");
    }
    void BeforeClose() override { note("closes"); }
    void Reset() override { note("reset"); }
    void onStackData(const Value& data) override { stackData = data; }
};

using A = Sample<'A'>;
using B = Sample<'B'>;
using S = Sample<'S', true>;
using T = Sample<'T', true>;

class Pages : public testing::Test {
protected:
    Pages() {
        Files::write(Files::createDownloadDir() + "/layouts/Sample.json", R"({"style": "window", "size": [400, 300]})");
        GameScene::run();
        Features features(Registry::instance());
        registerPages(features);
        features.window<A>("A").method("add", &A::add);
        features.window<B>("B");
        features.window<S>("S");
        features.window<T>("T");
        features.alias("Tee", "T");
    }

    Game game{{.start = Game::Start::Engine}};
    A& a = A::getInstance();
};

TEST_F(Pages, StandOverEachOtherAndCloseOldestFirst) {
    B& b = B::getInstance();
    EXPECT_EQ(BasePage::getTopZ(), 200);
    a.Show();
    b.Show();
    EXPECT_EQ(b.bg()->depth(), 400);
    EXPECT_FLOAT_EQ(b.mask()->depth(), 399.9f);
    EXPECT_EQ(a.bg()->worldBox(), Rect(440, 210, 400, 300));

    a.Show();
    game.tap("btnClose");
    EXPECT_FALSE(a.IsShow());
    EXPECT_TRUE(b.IsShow());

    a.Show();
    events.clear();
    GameScene::Instance().clearToReLogin();
    EXPECT_THAT(events, ElementsAre("B closes", "A closes", "A reset", "B reset"));
    EXPECT_FALSE(WinLayer::HasChild());
}

TEST_F(Pages, MaskClosesAtATapOutsideAndLetsNothingThrough) {
    int touchesBelow = 0;
    sceneLayer(Layer::HomeLayer).addTouchListener({.ended = [&](Touch&) { ++touchesBelow; }});
    a.Show();
    a.AddMask(true);
    game.touch({640, 360});
    game.wait(0.3);
    EXPECT_TRUE(a.IsShow()) << "a tap on the window itself";
    game.touch({20, 20});
    game.wait(0.2);
    EXPECT_FALSE(a.IsShow());
    EXPECT_EQ(touchesBelow, 0);

    a.Show();
    a.RemoveMask();
    game.touch({20, 20});
    EXPECT_EQ(touchesBelow, 1);
}

TEST_F(Pages, ADoubleTapOpensOrClosesOneAndQuickTapsCloseAll) {
    B& b = B::getInstance();
    a.Show();
    const Vec2 cross = a.get("btnClose").worldBox().center();
    for (const double pause : {0.1, 0.25}) {
        b.Show(), a.Show();
        game.wait(1);
        game.touch(cross), game.wait(pause), game.touchAtOnce(cross);
        EXPECT_FALSE(a.IsShow());
        EXPECT_EQ(b.IsShow(), pause < 0.2) << pause;
    }
    Widget& opener = *sceneLayer(Layer::HomeLayer).add(make<Panel>(Director::windowSize()));
    opener.onClick([&b] { b.Show(), b.AddMask(true); });
    for (const Vec2 place : {cross, Vec2(20, 20)}) {
        game.wait(1);
        game.touch(place), game.wait(0.25), game.touchAtOnce(place), game.wait(0.2);
        EXPECT_TRUE(b.IsShow()) << "the second tap was meant for what the first has found";
        game.touch(place), game.wait(0.2);
        EXPECT_FALSE(b.IsShow());
    }
}

TEST_F(Pages, ADoubleTapBesideAWindowClosesItHoweverLongAFingerRests) {
    constexpr Vec2 kBeside(20, 20);
    int tapsBelow = 0;
    sceneLayer(Layer::HomeLayer).add(make<Panel>(Director::windowSize()))->onClick([&] { ++tapsBelow; });
    for (const int restFrames : {2, 4, 6}) {
        a.Show();
        a.AddMask(true);
        game.wait(1);
        game.drag(kBeside, kBeside, restFrames), game.wait(0.1), game.drag(kBeside, kBeside, restFrames);
        EXPECT_FALSE(a.IsShow());
        EXPECT_EQ(std::exchange(tapsBelow, 0), 0) << restFrames;
        game.wait(1), game.drag(kBeside, kBeside, restFrames);
        EXPECT_EQ(std::exchange(tapsBelow, 0), 1);
    }
}

TEST_F(Pages, ListenOnlyWhileShownAndDropADelayedCloseWithTheirTree) {
    a.Show();
    a.Close(0.1);
    a.Show();
    game.wait(0.5);
    modelChanged(1);
    a.Close();
    modelChanged(2);
    EXPECT_THAT(events, ElementsAre("A closes", "A 1", "A closes"));
}

TEST_F(Pages, LeaveNothingBehindWhenTheyCannotBeBuilt) {
    a.fails = true;
    EXPECT_FALSE(a.Show());
    EXPECT_THAT(Log::collected(), HasSubstr("A has no such widget as noSuchWidget"));
    game.expectErrors(1);
    a.setLayout("NoSuchLayout");
    EXPECT_FALSE(UIManager::showUI("A"));
    EXPECT_FALSE(WinLayer::HasChild());
    EXPECT_TRUE(BasePage::openPages().empty());
}

TEST_F(Pages, HostedPageAndSubPageEndWithTheirOwner) {
    B& b = B::getInstance();
    Tab& tab = Tab::getInstance();
    a.Show();
    b.Show(a.bg());
    EXPECT_EQ(BasePage::getUIRealTopZ(b.bg()), 400);
    tab.Show(a.bg(), &a);
    tab.Show(a.bg(), &a);
    tab.HideWindow();
    tab.Show(a.bg(), &a);
    a.Close();
    a.CallBasePageReset();
    EXPECT_THAT(events, ElementsAre("tab built", "tab shown", "tab hidden", "tab shown", "tab closes", "B closes",
                                    "A closes", "tab reset", "A reset"));
    EXPECT_FALSE(b.IsShow() || tab.IsOpened());
}

TEST_F(Pages, HostedPageIsPlacedAndMasksInTheWindowWhereverItsParentStands) {
    B& b = B::getInstance();
    a.Show();
    a.bg()->setScale(0.5);
    b.Show(a.bg());
    EXPECT_EQ(b.bg()->worldBox(), Rect(440, 210, 400, 300));
    EXPECT_EQ(b.mask()->worldBox(), Rect(0, 0, 1280, 720));
    b.SetWindowPos(g_UIPOSTYPE_TOPRIGHT);
    EXPECT_EQ(b.bg()->worldBox(), Rect(880, 420, 400, 300));
}

TEST_F(Pages, AButtonGivenWhileShownServesThatTreeOnly) {
    int first = 0, second = 0;
    a.button("btnClose", [&] { ++first; });
    a.Show();
    a.button("btnClose", [&] { ++second; });
    game.tap("btnClose");
    a.Show();
    game.tap("btnClose");
    EXPECT_EQ(std::pair(first, second), std::pair(1, 1));
    EXPECT_TRUE(a.IsShow()) << "a handler of its own takes the place of closing";
}

TEST_F(Pages, AButtonMayHaveAClickOfItsOwn) {
    AudioMananger::getInstance().setCloseAudio(false);
    soundConf()["A"]["btnClose"] = "levelUp.mp3";
    EXPECT_EQ(GetSoundPath("A", "btnHelp"), "sound/ui/btnChick.mp3");
    a.Show();
    game.tap("btnClose");
    std::vector<std::string> heard;
    DRAudioEngine::forEachChannel(DRAudioEngine::ChannelType::EFFECT,
                                  [&](const DRAudioEngine::Channel& channel) { heard.push_back(channel.soundFile); });
    EXPECT_THAT(heard, testing::Contains("sound/ui/levelUp.mp3"));
}

TEST_F(Pages, GlobalResetReachesAClosedPageOnceAtItsNextShow) {
    ResetAllPages();
    a.Show();
    a.Show();
    EXPECT_THAT(events, ElementsAre("A reset", "A closes"));
}

TEST_F(Pages, StackShowsOneAtATimeAndFindsTheWayBack) {
    using namespace uisys;
    ASSERT_EQ(winUI::showUI("S", "letter", g_UIPOSTYPE_BOTTOMLEFT, false), &S::getInstance());
    winUI::clearCache();
    T::getInstance().Show();
    EXPECT_TRUE(winUI::isShowUI("Tee"));
    EXPECT_FALSE(S::getInstance().IsShow());
    EXPECT_EQ(WinLayer::ChildTotal(), 0);

    S::getInstance().stackData = {};
    game.tap("btnClose");
    EXPECT_EQ(S::getInstance().stackData, "letter");
    EXPECT_EQ(S::getInstance().bg()->worldBox().origin(), Vec2(0, 0));
    EXPECT_FALSE(S::getInstance().mask()->isVisible());

    winUI::showUI("T");
    T::getInstance().Close();
    EXPECT_EQ(winUI::getShowUI(), nullptr);
    winUI::closeUI();
    EXPECT_TRUE(winUI::uilst().empty());
    EXPECT_EQ(winUI::showUI("Unknown"), nullptr);
}

TEST_F(Pages, TheWayBackEndsWithThePageThatStandsOnIt) {
    using namespace uisys;
    const std::function<void()> kEnds[] = {[] { T::getInstance().Close(); }, BasePage::CloseAll, winUI::closeUI};
    for (const auto& end : kEnds) {
        S::getInstance().Show();
        T::getInstance().Show();
        end();
        EXPECT_TRUE(winUI::uilst().empty());
        T::getInstance().Show();
        winUI::back();
        EXPECT_EQ(winUI::getShowUI(), nullptr);
    }
    S::getInstance().Show();
    T::getInstance().Show();
    T::getInstance().Show();
    winUI::back();
    EXPECT_TRUE(winUI::isShowUI("S")) << "a page that is built anew keeps the way to it";
}

TEST_F(Pages, TellTheHomeScreenWhenItIsCovered) {
    std::vector<bool> covered;
    const Subscription watching = openPages().covered.subscribe([&](bool flag) { covered.push_back(flag); });
    uisys::home::define("HomeUI", [] { return make<Node>(); });
    uisys::home::showUI("HomeUI");
    S::getInstance().Show();
    a.Show();
    a.Close();
    S::getInstance().Close();
    game.wait(1);
    EXPECT_THAT(covered, ElementsAre(false, true, false));
}

TEST_F(Pages, AreReachedByNameAndOnlyThroughWhatIsRegistered) {
    EXPECT_EQ(UIManager::callUIFunction("A", "add", "2", 3), 5);
    EXPECT_EQ(UIManager::callUIFunction("A", "add", 2), 102);

    EXPECT_TRUE(UIManager::callExistUIFunction("B", "IsShow").isNothing());
    EXPECT_FALSE(UIManager::isShow("B") || UIManager::closeUI("B") || B::hasInstance());
    EXPECT_TRUE(UIManager::showUI("B") && UIManager::showUI("B"));
    EXPECT_TRUE(events.empty()) << "a shown window is not built again";

    Log::clearCollected();
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(UIManager::callUIFunction("A", "Reset").isNothing());
    EXPECT_THAT(Log::collected(),
                testing::MatchesRegex("[^\n]*callUIFunction\\(A,Reset\\) error, function not found.\n"));
}

}  // namespace
}  // namespace vuro
