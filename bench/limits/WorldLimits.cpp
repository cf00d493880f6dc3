// What the living map may cost in time and memory.
#include "Measures.h"
#include "base/Clock.h"
#include "base/Random.h"

#include "config/world/maps/MapTeleportsConf.h"
#include "engine/Background.h"
#include "engine/io/Files.h"
#include "engine/world/SceneManager.h"
#include "features/offline/Crowd.h"
#include "features/offline/OfflineGame.h"
#include "support/OnlineGame.h"

namespace vuro {
namespace {

constexpr int kTown = 1001;

TEST(Limits, TwoHundredWalkingFiguresWithNames) {
    constexpr int kFigures = 200, kArrivalFrames = 90, kWalkingFrames = 30;
    OfflineGame game;
    // Background::settle() stands outside the counted lambda, so what it costs is not part of the
    // frame's figure.
    const auto frame = [&] {
        Background::settle();
        return instructionsOf([&] {
            game.frames();
            Director::drawFrame();  // the walk over the scene, without drawing calls
        });
    };
    localtest::placeCrowd(kFigures, game.avatar().getPos());
    double slowest = 0, total = 0;
    // The arrival is judged by its worst frame, because one long frame is what shows as a hitch.
    // The walk that follows is judged by the average of its 30 frames.
    for (int i = 0; i < kArrivalFrames; ++i) slowest = std::max(slowest, frame());
    for (int i = 0; i < kWalkingFrames; ++i) total += frame();

    // More than 180 objects must still be moving at the end. Otherwise the average above would
    // come from figures that stand still and say nothing about walking.
    EXPECT_GT(std::ranges::count_if(ObjectMng::allObjects(), &BaseObject::IsInMove), kFigures * 0.9);
    expectBelow(7.3, slowest, "the slowest frame while they arrive");
    expectBelow(2.6, total / kWalkingFrames, "a frame while they walk");
}

TEST(Limits, APathAcrossTheLargestMap) {
    const Game game({.start = Game::Start::Engine});
    BlockGrid grid;
    for (const std::string& path : Files::list("map")) {
        if (!path.ends_with(".map")) continue;
        const BlockGrid blocks = MapFile::read(path).value().blocks;
        // Starts from an empty grid and keeps the one with the most cells, so the order of the
        // files matters only for maps of equal size.
        if (blocks.width() * blocks.height() > grid.width() * grid.height()) grid = blocks;
    }
    // Takes a random row in column x and asks for a free cell near it, in relation to the middle
    // of the map. Without one, the middle itself serves as the end of the trip.
    const auto freeAt = [&](int x) {
        const Cell middle{grid.width() / 2, grid.height() / 2};
        return centerOf(grid.nearestFree({x, Random::between(0, grid.height() - 1)}, middle).value_or(middle));
    };
    double slowest = 0;
    constexpr int kTrips = 60;
    int found = 0;  // a few ends lie in nooks that props close off
    for (int trip = 0; trip < kTrips; ++trip) {
        const Vec2 from = freeAt(0), to = freeAt(grid.width() - 1);
        // The first search is not counted. It drops pairs without a path, so that only successful
        // searches enter the figure.
        if (findPath(grid, from, to).empty()) continue;
        ++found;
        const auto search = [&] { return instructionsOf([&] { findPath(grid, from, to); }); };
        slowest = std::max(slowest, search());
    }
    EXPECT_GT(found, kTrips * 0.9);
    expectBelow(8, slowest, "the slowest path from side to side");
}

TEST(Limits, MemoryAfterAnHourOfWalkingBetweenMaps) {
    OnlineGame game;
    game.server.options.inhabited = true;
    game.enterWorld();
    int doorsPassed = 0;
    // ASSERT_TRUE returns from this lambda alone, not from the test. That is why walkFor asks for
    // HasFailure before each round.
    const auto walkARound = [&] {
        // The round ends in kTown, where the next one sets out for 1101. Each map in the list
        // needs a door to the one after it, as the row found is used directly.
        for (const int next : {1101, kTown, 1002, 2003, 1002, kTown}) {
            const auto doors = MapTeleportsConf::getTeleportsData(MapManager::mMapId);
            const DoorRow door = *std::ranges::find(doors, next, &DoorRow::teleportTo);
            ObjectMng::getSelfObject()->GotoPos(door.x, door.y);
            ASSERT_TRUE(game.waitUntil([&] { return MapManager::mMapId == next && MapManager::mMapValid; }, 60))
                << next;
            game.wait(2);
            Director::drawFrame();
            ++doorsPassed;
        }
        // Emptied after each round, or the requests kept by the test's own server would count as
        // growth of the game.
        game.server.requests = {};
        game.server.webRequests = {};
    };
    const auto walkFor = [&](double seconds) {
        for (const double end = Clock::monotonic() + seconds; Clock::monotonic() < end && !testing::Test::HasFailure();)
            walkARound();
    };
    walkFor(600);  // fills the caches
    const double before = megabytesInUse();
    walkFor(3600);
    std::printf("%d doors, from %.1f MB\n", doorsPassed, before);
    expectBelow(1, megabytesInUse() - before, "MB more after an hour");
}

}  // namespace
}  // namespace vuro
