/*
 * Checks how the client moves figures on the word of the server. Some tests act through a second
 * client or the server's world; others hand walk messages straight to the client, which allows odd
 * starts, end times and unknown leaders. Each then waits for the figures to stand still and
 * compares their cells, the time taken or the requests sent back.
 */
#include "world/walk/ServerWalks.h"

#include "core/state/Observer.h"
#include "core/state/ServerClock.h"
#include "engine/world/SceneManager.h"
#include "network/Protocol.h"
#include "support/OpenField.h"
#include "support/Peer.h"

namespace vuro {
namespace {

using namespace ObjectMng;
using ServerWalks = OpenField;

TEST_F(ServerWalks, AnotherPlayerArrivesWalksTurnsAndLeaves) {
    Peer peer(game.server, "路人甲");
    peer.enter();
    const int64_t id = peer.oid();
    BaseObject& other = await(id);
    EXPECT_EQ(other.getObjName(), "路人甲");

    // The legs follow on from each other: a growing column faces 4, a growing row 6 and a falling
    // column 0.
    for (const auto& [target, facing] : {std::pair{Cell{145, 68}, 4}, {{145, 80}, 6}, {{135, 80}, 0}}) {
        peer.walkTo({target.x, target.y});
        game.wait(0.4);
        EXPECT_EQ(other.m_iActionId, EAction_RUN);
        letAllArrive();
        EXPECT_EQ(other.getPos(), target);
        EXPECT_EQ(other.m_iFaceDir, facing);
        EXPECT_EQ(other.m_iActionId, EAction_IDLE);
    }

    game.server.world.remove(game.server.player("路人甲"));
    game.wait(0.5);
    EXPECT_EQ(KMBaseObject::getObject(id), nullptr);
}

TEST_F(ServerWalks, TimedWalksEndWhenTheServerSays) {
    BaseObject& other = add(record(oid(1), OBJECT_MONSTER, {100, 60}));
    // Returns how long the figure was moving; "et" is given in seconds of the server's clock.
    const auto secondsOf = [&](Cell from, Cell to, int64_t endTime) {
        const double start = Clock::monotonic();
        sceneObjectWalkTo(walk(oid(1), from, to, {{"wt", 1}, {"et", endTime}}));
        EXPECT_TRUE(game.waitUntil([&] { return !other.IsInMove(); }));
        return Clock::monotonic() - start;
    };
    // The cast drops the fraction, so the end is between four and five seconds away. That is why
    // the clock is checked and not the duration.
    const int64_t end = static_cast<int64_t>(serverClock().now()) + 5;
    secondsOf({100, 60}, {110, 60}, end);
    EXPECT_NEAR(serverClock().now(), static_cast<double>(end), 0.1);
    // This end has already passed, so the 80 columns are covered in one second.
    EXPECT_NEAR(secondsOf({110, 60}, {190, 60}, end - 1), 1, 0.1);
    // With an end of 0 the figure goes from 190 to the walk's start at 150 and not on to 10, 10.
    // The second time it already stands there and needs no time.
    EXPECT_NEAR(secondsOf({150, 60}, {10, 10}, 0), 1, 0.1);
    EXPECT_EQ(other.getPos(), (Cell{150, 60}));
    EXPECT_EQ(secondsOf({150, 60}, {10, 10}, 0), 0);

    sceneObjectWalkTo(walk(oid(1), {1, 1}, {20, 21}, {{"wt", 1}, {"p", 1}}));
    EXPECT_EQ(other.getPos(), (Cell{20, 21}));
    SceneManager::SetInFight(true);
    sceneObjectWalkTo(walk(oid(1), {20, 21}, {40, 41}));
    EXPECT_EQ(other.getPos(), (Cell{40, 41}));
}

TEST_F(ServerWalks, StrangersFollowTheirLeader) {
    BaseObject &leader = add(record(oid(1), OBJECT_HUMAN, {100, 60})),
               &named = add(record(oid(2), OBJECT_HUMAN, {98, 60})),
               &late = add(record(oid(3), OBJECT_HUMAN, {96, 60}));
    hear(S2C_WALKTO, walk(oid(1), {100, 60}, {130, 60}, {{"FR", Value::table({{std::to_string(oid(2)), 7}})}}));
    // The cells in these messages are ignored in favour of the leader. Figure 2 keeps its gap of
    // 7, 130 - 7 = 123, and figure 3 gets 4, 130 - 4 = 126.
    for (const int number : {2, 3}) hear(S2C_WALKTO, walk(oid(number), {9, 9}, {5, 5}, {{"followerTarget", oid(1)}}));
    letAllArrive();
    EXPECT_EQ(leader.getPos(), (Cell{130, 60}));
    EXPECT_EQ(named.getPos(), (Cell{123, 60}));
    EXPECT_EQ(late.getPos(), (Cell{126, 60}));

    // Nobody has this leader's id, so the figure walks to its own target.
    hear(S2C_WALKTO, walk(oid(3), {126, 60}, {50, 50}, {{"followerTarget", oid(99)}}));
    EXPECT_EQ(targetOf(late), (Cell{50, 50}));
}

TEST_F(ServerWalks, TheServerPlacesThePlayerButWalksHimOnlyAsAnObserver) {
    BaseObject& pet = add(record(oid(1), OBJECT_SUMMONER, kHome, {{"owneroid", m_selfOid}}));
    me().GotoPos(160, 68);
    me().GotoPos(160, 90);  // waits to be sent
    // The transfer comes while the second walk is held back and discards it: the server has one
    // walk after two seconds.
    game.server.world.transfer(game.server.player(), {1001, {50, 51}});
    game.wait(2);
    EXPECT_EQ(me().getPos(), (Cell{50, 51}));
    EXPECT_EQ(pet.getPos(), (Cell{53, 48})) << "beside its master, whom it would hide";
    EXPECT_EQ(game.server.received(C2S_WALKTO).size(), 1u);
    EXPECT_EQ(game.server.player().role.place.cell, (server::Cell{50, 51}));

    for (const bool observes : {false, true}) {
        bGMCamera = observes;
        hear(S2C_WALKTO, walk(m_selfOid, {50, 51}, {90, 51}));
        EXPECT_EQ(me().IsInMove(), observes);
    }
}

}  // namespace
}  // namespace vuro
