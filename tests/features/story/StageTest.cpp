#include "StoryFixture.h"
#include "core/func/UserSettings.h"
#include "core/state/FightState.h"
#include "core/state/MyInfo.h"
#include "engine/Director.h"
#include "engine/platform/Platform.h"
#include "features/login/LoginFlow.h"
#include "features/story/VideoPlayerUI.h"
#include "features/story/Viewer.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/battle/Fights.h"
#include "world/team/Team.h"

namespace vuro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

using Stories = StoryFixture;

TEST_F(Stories, TouchesReachOnlyTheSkipButtonWhichSendsThePlacesStillToCome) {
    std::vector<stage::End> ends;
    const Subscription heard = stage::events().ended.subscribe([&](int64_t, stage::End end) { ends.push_back(end); });
    ASSERT_TRUE(stage::init(1));
    ASSERT_TRUE(game.waitUntil([] { return stage::playIndex() > 5; }));
    game.touch({400, 200});
    EXPECT_FALSE(ObjectMng::getSelfObject()->IsInMove());
    EXPECT_FALSE(Home::screen()->isOnScreen());
    EXPECT_THAT(placesAsked(), SizeIs(2));

    game.tap("btnSkipStory");
    expectClientIsBack();
    EXPECT_THAT(ends, ElementsAre(stage::End::Skipped));
    ASSERT_THAT(placesAsked(), SizeIs(3));
    EXPECT_EQ(placesAsked()[2], Value::table({{"mapindex", 1002}, {"x", 103}, {"y", 178}}));
    game.touch({600, 250});
    EXPECT_TRUE(ObjectMng::getSelfObject()->IsInMove());
}

TEST_F(Stories, TheMapsMusicComesBackUnlessTheStoryKeepsItsOwn) {
    for (const auto& [id, music] : {std::pair(201, "sound/19022.mp3"), std::pair(211, "sound/stage211ok.mp3")}) {
        ASSERT_TRUE(stage::init(id));
        ASSERT_TRUE(game.waitFor("btnSkipStory"));
        EXPECT_NE(AudioMananger::getInstance().lastMusicFile(), MapManager::getMapBgMusic());
        stage::close();
        EXPECT_THAT(AudioMananger::getInstance().lastMusicFile(), HasSubstr(music));
    }
}

TEST_F(Stories, OneThatIsMissingOrDamagedChangesNothing) {
    EXPECT_FALSE(stage::init(2083));
    for (const char* typed : {"", "../1", "1x", "-1", "99999999999999999999"}) EXPECT_EQ(stage::idOf(typed), 0);
    EXPECT_EQ(stage::idOf("208"), 208);

    for (const std::string step : {R"({"action": "say"})", R"({"action": "pos", "actor": "A", "xy": [1]})", "7",
                                   R"({"action": "delay", "actor": "A", "delay": -1})",
                                   R"({"action": "addActor", "actor": "stage", "name": "B"})",
                                   R"({"action": "sound", "actor": "A", "path": "../../secret"})"}) {
        game.expectErrors(1);
        EXPECT_FALSE(playSteps(R"({"action": "start", "actor": "A"}, )" + step)) << step;
        EXPECT_THAT([] { StoryScript::load(kOwnStory); },
                    testing::ThrowsMessage<std::runtime_error>(HasSubstr("story777.json, step 2")));
    }
    expectClientIsBack();
}

TEST_F(Stories, AMapThatNeverComesEndsTheStoryAndALateOneShowsNothing) {
    game.server.replaceScript("L_C2S_M_1007", [](server::Player&, const Value&) {});
    ASSERT_TRUE(stage::init(7));
    game.wait(stage::kMapWaitSeconds - 1);
    EXPECT_TRUE(g_ShowStage);
    game.wait(2);
    game.server.world.transfer(game.server.player(), {1011, {61, 64}});
    expectClientIsBack();
    EXPECT_EQ(MapManager::mMapId, 1011);
}

TEST_F(Stories, ANewOneReplacesTheOldAndALostLinkOnlyDelaysIt) {
    ASSERT_TRUE(stage::init(8));
    ASSERT_TRUE(game.waitFor("btnSkipStory"));
    ASSERT_TRUE(stage::init(7));
    EXPECT_THAT(cast(), SizeIs(4));
    for (int cut = 0; cut < 2; ++cut) {  // the second while it waits for its viewer
        game.server.cut();
        game.frames(3);
        EXPECT_FALSE(g_ShowStage || stage::awaitsViewer());
        ASSERT_TRUE(game.waitUntil(stage::awaitsViewer, 20));
        expectClientIsBack();
    }
    game.tap("storyVeil");
    ASSERT_TRUE(game.waitFor("btnSkipStory"));
    EXPECT_EQ(stage::stageId(), 7);
    game.tap("btnSkipStory");
    game.server.cut();
    game.wait(5);
    EXPECT_FALSE(stage::awaitsViewer());
    expectClientIsBack();
}

TEST_F(Stories, StepsWaitAsLongAsTheirKindSays) {
    const std::string veil = R"({"action": "addcolorbg", "actor": "mainBG"}, )";
    const std::string lift = R"({"action": "removecolorbg", "actor": "mainBG", "t": 1, "delay": 0.5})";
    const std::pair<std::string, double> cases[] = {
        {R"({"action": "say", "actor": "nobody", "delay": 3}, {"action": "dance", "actor": "A", "delay": 3})", 0},
        {R"({"action": "say", "actor": "A", "words": "好", "t": 3}, {"action": "sound", "actor": "A", "delay": 3})", 0},
        {R"({"action": "gopos", "actor": "A", "xy": [131, 60], "t": 1, "delay": 0.5})", 1.5},
        {R"({"action": "doAction", "actor": "A", "actId": 7, "t": 3, "delay": 1})", 1},
        {R"({"action": "remove", "actor": "A", "delay": 1}, {"action": "say", "actor": "A", "delay": 3})", 1},
        {veil + veil + lift + "," + lift + "," + lift, 3.5},
    };
    for (const auto& [steps, seconds] : cases) {
        ASSERT_TRUE(playSteps(steps));
        int frames = 0;
        for (; g_ShowStage && frames < 300; ++frames) game.frames();
        EXPECT_NEAR(frames / 30., seconds, 0.25) << steps;
    }
}

TEST_F(Stories, AMapChangeTakesTheCastButNotTheStorysEnd) {
    ASSERT_TRUE(playSteps(R"({"action": "resetpos", "actor": "stage", "mapid": 1004, "xy": [9999, -5]},
                             {"action": "say", "actor": "A", "words": "再会", "delay": 2},
                             {"action": "say", "actor": "A", "words": "再会", "delay": 60})"));
    game.wait(3);
    expectClientIsBack();
    EXPECT_EQ(MapManager::mMapId, 1004);
    EXPECT_EQ(game.server.player().role.place.cell, server::entranceOf(1004)->cell);

    for (const int closedMap : {2003, 2049, 2201, 1500, -1}) {
        NetSendScript("L_C2S_M_1007", Value::table({{"mapindex", closedMap}, {"x", 30}, {"y", 22}}));
        game.frames(2);
        EXPECT_EQ(game.server.player().role.place.mapId, 1004);
    }
}

TEST_F(Stories, WhoeverGetsOffHisMountStaysInTheScene) {
    ASSERT_TRUE(playSteps(R"({"action": "addActor", "actor": "stage", "name": "main", "mount": 1001, "delay": 0.5},
                             {"action": "shape", "actor": "main", "mount": 0, "delay": 600})"));
    game.wait(1);
    EXPECT_EQ(stage::playIndex(), 2);
    EXPECT_THAT(cast(), SizeIs(2));
}

TEST_F(Stories, WhoFallsLeavesHisMountAndOnlyRolesWearLooseHair) {
    constexpr int kHair = 1005650;
    ASSERT_TRUE(playSteps(R"({"action": "addActor", "actor": "stage", "name": "main", "mount": 1001, "delay": 0.5},
        {"action": "addActor", "actor": "stage", "name": "B", "shape": {"body": 1000104, "hair": 1005650}},
        {"action": "addActor", "actor": "stage", "name": "C", "shape": {"body": 1000014, "hair": 1005650}},
        {"action": "doAction", "actor": "main", "actId": 7, "delay": 600})"));
    game.wait(1);
    const auto has = [](auto test) { return std::ranges::any_of(cast(), test); };
    EXPECT_FALSE(has([](const auto& figure) { return figure->mountId != 0; }));
    EXPECT_FALSE(has([](const auto& figure) { return figure->mRealBodyId == 1000104 && figure->mHair == kHair; }));
    EXPECT_TRUE(has([](const auto& figure) { return figure->mRealBodyId == 1000014 && figure->mHair == kHair; }));
}

TEST_F(Stories, AStoryGivesWayToAFightAndIsOfferedAfterItAheadOfTheNext) {
    ASSERT_TRUE(playSteps(R"({"action": "say", "actor": "A", "words": "且慢", "delay": 600})"));
    game.wait(1);
    ASSERT_TRUE(stage::awaitViewer(7));
    for (int fight = 0; fight < 2; ++fight) {  // the second while it waits for its viewer
        ASSERT_TRUE(server::fightMonsters(game.server.player(), {10001}));
        ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
        game.wait(1);
        EXPECT_FALSE(g_ShowStage || stage::awaitsViewer());
        NetSend(C2S_QUIT_FIGHT);
        ASSERT_TRUE(game.waitUntil([] { return !fightState().inFight; }, 120));
        expectClientIsBack();
        ASSERT_TRUE(stage::awaitsViewer());
    }
    while (game.sees("btnOk")) game.tap("btnOk");  // the verdicts
    for (const int64_t story : {kOwnStory, 7}) {
        game.tap("storyVeil");
        EXPECT_EQ(stage::stageId(), story);
        game.wait(0.5);
        game.tap("btnSkipStory");
    }
    EXPECT_FALSE(stage::awaitsViewer());
}

TEST_F(Stories, WhoIsTakenAwayFromOneIsOfferedItAgain) {
    ASSERT_TRUE(playSteps(R"({"action": "resetpos", "actor": "stage", "mapid": 1001, "xy": [131, 66]},
                             {"action": "say", "actor": "A", "words": "且慢", "delay": 600})"));
    game.wait(1);
    for (const int map : {1004, 1002}) {
        game.server.world.transfer(game.server.player(), *server::entranceOf(map));
        ASSERT_TRUE(game.waitUntil([&] { return MapManager::mMapId == map && stage::awaitsViewer(); }));
        expectClientIsBack();
        game.server.world.transfer(game.server.player(), *server::entranceOf(server::kCampWarMap));
        ASSERT_TRUE(game.waitUntil([] { return MapManager::mMapId == server::kCampWarMap && !stage::awaitsViewer(); }))
            << "it would be left for the story";
    }
    game.server.world.transfer(game.server.player(), server::kStartPlace);
    ASSERT_TRUE(game.waitUntil(stage::awaitsViewer));
    game.tap("storyVeil");
    ASSERT_TRUE(game.waitFor("btnSkipStory"));
    EXPECT_EQ(MapManager::mMapId, 1001);
    EXPECT_THAT(cast(), SizeIs(1));
}

TEST_F(Stories, OneThatWouldTakeAMemberFromHisLeaderWaitsUntilHeStepsAway) {
    const auto join = [](bool steppedAway) {
        const Value leader = Value::table({{"oid", 77}, {"leader", 1}});
        Team::getInstance().setTeamMember(
            Value::list({leader, Value::table({{"oid", ObjectMng::m_selfOid}, {"leave", steppedAway ? 1 : 0}})}));
    };
    join(false);
    game.server.player().script("S1", Value::table({{"id", 20107}}));  // he has won a fight beside his leader
    game.wait(1);
    EXPECT_FALSE(g_ShowStage || stage::awaitsViewer());
    for (const bool steppedAway : {true, false}) {
        join(steppedAway);
        EXPECT_EQ(stage::awaitsViewer(), steppedAway);
    }
}

TEST_F(Stories, OneCutOffByAFightWaitsForItsOwnRoleOnly) {
    ASSERT_TRUE(playSteps(R"({"action": "say", "actor": "A", "words": "且慢", "delay": 600})"));
    ASSERT_TRUE(server::fightMonsters(game.server.player(), {10001}));
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    setLoginWin();
    EXPECT_FALSE(stage::awaitsViewer());
    game.enterWorld("旁人");
    EXPECT_FALSE(stage::awaitsViewer());
    setLoginWin();
    game.enterWorld();
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    NetSend(C2S_QUIT_FIGHT);
    EXPECT_TRUE(game.waitUntil(stage::awaitsViewer, 120));
}

TEST_F(Stories, WhatTheRoleHasNotSeenToItsEndIsOfferedAtTheNextStartOfTheProgram) {
    const std::string store = Files::writableFolder() + "/store.json";
    const auto settingOf = [](int64_t charid) { return valueToString("unseenStories_", charid, "_", MyInfo.serverid); };
    const auto expectOffers = [&](const std::vector<int64_t>& stories) {
        for (const int64_t story : stories) {
            game.tap("storyVeil");
            ASSERT_EQ(stage::stageId(), story);
            game.tap("btnSkipStory");
        }
        game.wait(1);
        EXPECT_FALSE(g_ShowStage || stage::awaitsViewer());
    };

    ASSERT_TRUE(stage::init(8));
    ASSERT_TRUE(stage::awaitViewer(201));
    ASSERT_TRUE(stage::awaitViewer(7));
    const std::string leftByAKill = Files::read(store).value();
    setUserString(settingOf(MyInfo.charid + 1), "8");  // of a role that is gone; the next gets its number
    setLoginWin();
    game.enterWorld("旁人");
    expectOffers({});
    setLoginWin();
    ASSERT_TRUE(Files::write(store, leftByAKill));
    game.enterWorld();
    expectOffers({8, 201, 7});

    const std::string key = settingOf(MyInfo.charid);
    ASSERT_TRUE(playSteps(R"({"action": "delay", "actor": "stage", "delay": 1})"));
    EXPECT_EQ(getUserString(key), "777");
    game.wait(2);
    EXPECT_EQ(getUserString(key), "") << "it has ended";

    setUserString(key, "x,7,,2083,../8,-8,7,99999999999999999999,8");
    setLoginWin();
    game.enterWorld();
    expectOffers({7, 8});
}

class FakePlayer final : public VideoPlayer {
public:
    void setFullScreen(bool) override {}
    void play(const std::string&) override { playing = true; }
    void stop() override { playing = false, events(Event::Stopped); }
    bool isPlaying() const override { return playing; }
    bool playing = false;
};

class Videos : public StoryFixture {
protected:
    using enum VideoPlayerUI::Result;
    static constexpr char kFile[] = "stories/story1.json";

    void supplyPlayer() {
        VideoPlayer::factory = [this] {
            const auto made = make<FakePlayer>();
            player = made;
            return made;
        };
    }
    void play(const char* path = kFile, double limit = 3) {
        VideoPlayerUI::getInstance().playVideo(path, limit,
                                               [this](const Value&, auto code) { results.push_back(code); });
    }

    Weak<FakePlayer> player;
    std::vector<VideoPlayerUI::Result> results;
};

TEST_F(Videos, EachCallerHearsOnceHowItEnded) {
    play();
    VideoPlayer::factory = [] { return nullptr; };
    play();
    supplyPlayer();
    play("none.mp4");
    play();
    play();
    game.wait(1.2);  // a desktop's limit
    EXPECT_THAT(std::exchange(results, {}), ElementsAre(NotPlayed, NoPlayer, NotPlayed, Closed, Ended));

    Platform::setKind(Platform::Kind::Android);
    play();
    game.wait(2.5);
    EXPECT_THAT(results, IsEmpty());
    player->events(VideoPlayer::Event::Paused);
    player->events(VideoPlayer::Event::Completed);
    game.wait(1);
    play();
    player->playing = false;
    game.wait(1.2);
    EXPECT_THAT(results, ElementsAre(Ended, Closed));
}

TEST_F(Videos, AStoryEndsWithItsVideoAndItsVideoWithIt) {
    const std::string video = R"({"action": "playVideo", "actor": "stage", "path": "stories/story1.json"})";
    ASSERT_TRUE(playSteps(video));
    game.frames(3);
    expectClientIsBack();  // no player

    supplyPlayer();
    ASSERT_TRUE(playSteps(video));
    game.wait(0.5);
    EXPECT_TRUE(g_ShowStage);
    ASSERT_TRUE(playSteps(R"({"action": "delay", "actor": "stage", "delay": 5})"));
    EXPECT_FALSE(VideoPlayerUI::getInstance().IsShow());
    game.wait(2);
    EXPECT_TRUE(g_ShowStage);
}

class PictureStories : public StoryFixture, public testing::WithParamInterface<Size> {
protected:
    PictureStories() : StoryFixture({.frame = GetParam()}) {}

    static Vec2 placeOfFigure() {
        for (const Node* child : sceneLayer(Layer::WinLayer2).child("stage")->children()) {
            if (dynamic_cast<const BaseObject*>(child)) return child->position();
        }
        return {};
    }
};

TEST_P(PictureStories, KeepTheCastInTheMiddle) {
    writeStory(R"({"bg": {"mainBG": {"jpg": "story/ctgw.jpg"}},
                   "actors": {"A": {"shape": {"body": 1000130}, "xy": [640, 150]}},
                   "actions": [{"action": "delay", "actor": "stage", "delay": 1},
                               {"action": "gopos", "actor": "A", "xy": [1080, 150], "t": 1, "delay": 1}]})");
    ASSERT_TRUE(stage::init(kOwnStory));
    game.frames(2);
    const float width = Director::windowSize().width;
    EXPECT_EQ(placeOfFigure(), Vec2(width / 2, 150));
    game.wait(2.5);
    EXPECT_NEAR(placeOfFigure().x, width / 2 + 440 * std::min(1.f, width / 1280), 1);
}

INSTANTIATE_TEST_SUITE_P(Windows, PictureStories, testing::Values(Size(1024, 768), Size(2340, 1080)));

}  // namespace
}  // namespace vuro
