// What a player has arranged, or takes for granted, is the same after whatever comes between.

#include <set>

#include "core/audio/AudioMananger.h"
#include "core/state/FightState.h"
#include "engine/world/SceneManager.h"
#include "features/home/Home.h"
#include "features/login/LoginFlow.h"
#include "features/settings/SetUpInfo.h"
#include "features/story/stage.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/battle/Fights.h"
#include "server/features/team/Rides.h"
#include "support/OnlineGame.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

constexpr int kPass = 1011, kSceneThere = 201;  // with music of its own
constexpr int kCrane = 201;

struct Snapshot {
    Vec2 offset;  // of the role from the window's centre
    float scale = 0;
    std::set<std::string> homeScreen;  // the names of all that it shows, and so what is unfolded
    std::string music;                 // that plays, or would if it were on
    std::string speedButton;           // of a fight
};

// A line for each difference.
std::string changes(const Snapshot& before, const Snapshot& after) {
    std::string lines;
    const auto compare = [&lines](std::string_view field, const auto& was, const auto& is) {
        if (was != is) lines += valueToString(field, " was ", was, " and is ", is, "\n");
    };
    compare("the map's offset across", std::round(before.offset.x), std::round(after.offset.x));
    compare("the map's offset upwards", std::round(before.offset.y), std::round(after.offset.y));
    compare("the map's scale", before.scale, after.scale);
    const auto compareParts = [&lines](std::string_view what, const auto& some, const auto& others) {
        std::string names;
        for (const std::string& name : some) names += others.contains(name) ? "" : " " + name;
        if (!names.empty()) lines += valueToString("the home screen has ", what, names, "\n");
    };
    compareParts("lost", before.homeScreen, after.homeScreen);
    compareParts("gained", after.homeScreen, before.homeScreen);
    compare("the music", before.music, after.music);
    compare("the button for a fight's speed", before.speedButton, after.speedButton);
    return lines;
}

void collectShown(const Node& node, std::set<std::string>& names) {
    if (!node.isVisible()) return;
    if (!node.name().empty()) names.insert(std::string(node.name()));
    if (node.name().starts_with("Scroll")) return;  // a list's entries come and go
    for (const Node* child : node.children()) collectShown(*child, names);
}

struct AsBefore : testing::Test {
    AsBefore() {
        game.server.options.startLevel = 80;
        enter("程远山");
    }

    void enter(std::string_view name) {
        game.enterWorld(name);
        server::Player& player = game.server.player(name);
        game.server.world.transfer(player, *server::entranceOf(kPass));
        server::setMount(player, kCrane);
        game.wait(3);
    }
    void signOut() {
        setLoginWin();
        game.wait(35);  // the server keeps a role in the world for half a minute
    }

    void beginFight() {
        ASSERT_TRUE(server::fightMonsters(game.server.player(), {10004, 10005, 10005}));
        ASSERT_TRUE(game.waitFor("btnSpeedUp"));
    }
    void giveUp() {
        NetSend(C2S_QUIT_FIGHT);
        ASSERT_TRUE(game.waitUntil([] { return !fightState().inFight; }, 120));
        while (game.waitFor("btnOk", 1)) game.tap("btnOk");  // the verdict
    }

    void arrange() {
        for (const char* button : {"tabTeam", "btnFoldMap", "btnMore", "btnFoldTask"}) {
            if (game.sees(button)) game.tap(button);
        }
        beginFight();
        game.tap("btnSpeedUp");
        giveUp();
    }

    Snapshot look() {
        const SceneManager& scene = SceneManager::getInstance();
        const Vec2 role = scene.toWorld(ObjectMng::getSelfObject()->position());
        Snapshot seen{.offset = role - Director::windowSize().center(),
                      .scale = scene.getScale(),
                      .music = AudioMananger::getInstance().lastMusicFile()};
        collectShown(*Home::screen(), seen.homeScreen);
        beginFight();  // comes last, as its end puts much in order
        seen.speedButton = game.textOf("txtSpeedUp");
        giveUp();
        return seen;
    }

    OnlineGame game;
};

struct Event {
    const char* name;
    void (*happen)(AsBefore& world);
};

void PrintTo(const Event& event, std::ostream* out) { *out << event.name; }

constexpr Event kEvents[] = {
    {"AFlight",
     [](AsBefore& world) {
         for (int taps = 0; taps < 2; ++taps) {
             world.game.tap("btnMountFly");
             world.game.wait(1);
         }
     }},
    {"AFight",
     [](AsBefore& world) {
         world.beginFight();
         world.giveUp();
     }},
    {"AScene",
     [](AsBefore& world) {
         ASSERT_TRUE(stage::init(kSceneThere));
         ASSERT_TRUE(world.game.waitUntil([] { return !g_ShowStage; }, 60));
     }},
    {"ALostLink",
     [](AsBefore& world) {
         world.game.server.cut();
         world.game.wait(20);
     }},
    {"ALostLinkInAFight",
     [](AsBefore& world) {
         world.beginFight();
         const std::string button = world.game.textOf("txtSpeedUp");
         world.game.server.cut();
         world.game.wait(20);
         EXPECT_EQ(world.game.textOf("txtSpeedUp"), button);
         world.giveUp();
     }},
    {"ASignOut",
     [](AsBefore& world) {
         world.signOut();
         world.game.enterWorld();
         world.game.wait(3);
     }},
};

struct AsBeforeAfter : AsBefore, testing::WithParamInterface<Event> {};

TEST_P(AsBeforeAfter, WithMusicOnPausedAndOff) {
    AudioMananger& audio = AudioMananger::getInstance();
    const std::pair<const char*, std::function<void()>> modes[] = {
        {"music on", [] {}},
        {"music paused, as by a voice message", [&] { audio.pauseMusic(); }},
        {"music off", [&] { audio.resumeMusic(), audio.enableBGMusic(false); }},
    };
    arrange();
    for (const auto& [name, begin] : modes) {
        SCOPED_TRACE(name);
        begin();
        const Snapshot before = look();
        GetParam().happen(*this);
        const std::string changed = changes(before, look());
        EXPECT_TRUE(changed.empty()) << changed;
    }
}

INSTANTIATE_TEST_SUITE_P(, AsBeforeAfter, testing::ValuesIn(kEvents), testing::PrintToStringParamName());

TEST_F(AsBefore, AnotherRoleFindsNothingOfWhatTheLastHasArranged) {
    const Snapshot untouched = look();
    arrange();
    const Snapshot arranged = look();
    EXPECT_NE(arranged.homeScreen, untouched.homeScreen);
    EXPECT_NE(arranged.speedButton, untouched.speedButton);
    signOut();
    enter("旁人");
    const std::string changed = changes(untouched, look());
    EXPECT_TRUE(changed.empty()) << changed;
    signOut();
    game.enterWorld();
    EXPECT_EQ(look().speedButton, arranged.speedButton);
}

}  // namespace
}  // namespace vuro
