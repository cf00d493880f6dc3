/*
 * Checks the queue that spreads arriving objects over several ticks and keeps later messages about
 * them in order. Players wait in it and tickProcNet() admits one at a time, while NPCs appear at
 * once. Tests either call the tick by hand and look at the state between steps, or let game frames
 * run it. They also cover map switches, the object limit, removals and the reset for a new role.
 */
#include "world/registry/ObjectQueue.h"

#include "base/Clock.h"
#include "base/Json.h"
#include "core/Registry.h"
#include "core/constants/ObjectKeys.h"
#include "network/Protocol.h"
#include "support/OpenField.h"
#include "world/object/Object3D.h"
#include "world/registry/ClientObjects.h"

namespace vuro {
namespace {

using namespace ObjectMng;

class ObjectQueue : public OpenField {
protected:
    static Value crowd(int count) {
        Value records = Value::list();
        for (int number = 0; number < count; ++number)
            records.append(record(oid(number), OBJECT_HUMAN, {100 + number, 60}, {{g_OBJ_BODY, 1 + number % 14}}));
        return records;
    }
    static void arrives(int number, int type = OBJECT_HUMAN, Cell cell = {120, 60}) {
        addSceneObject(ObjectRecord::read(record(oid(number), type, cell)));
    }
    static bool isThere(int number) { return getObject(oid(number)) != nullptr; }
};

TEST_F(ObjectQueue, ACrowdComesOneATickAndNoFrameWaitsForAModel) {
    setObjectViewNumber(100);
    addAllObject(crowd(60));
    // Players 0 to 50 are accepted and the last nine of the 60 are refused straight away. From
    // here each tick takes one off the queue.
    EXPECT_EQ(waitingAdds(), 51u);
    ASSERT_TRUE(tickProcNet());
    EXPECT_EQ(waitingAdds(), 50u);
    ASSERT_TRUE(tickProcNet());
    // The object exists before its model does, which is what keeps a tick short.
    EXPECT_TRUE(getObject(oid(1))->body3D()->isLoading());

    for (int frame = 0; frame < 180; ++frame) {
        const size_t before = allObjects().size();
        game.frames();
        ASSERT_LE(allObjects().size(), before + 1);
    }
    EXPECT_TRUE(isThere(50));
    EXPECT_FALSE(isThere(51));
    EXPECT_FALSE(getObject(oid(50))->body3D()->isLoading());
}

TEST_F(ObjectQueue, KeepsTheOrderOfArrivalAndRestsAfterASlowFrame) {
    arrives(1);
    arrives(2);
    addSocketCmd({S2C_RESETPOS, toJson(Value::table({{"oid", oid(2)}, {"x", 50}, {"y", 51}}))});
    delSceneObjectInTurn(oid(1));

    Clock::advance(0.25);
    // A gap of 0.25 seconds makes the tick do nothing and report false, while 0.24 still lets it
    // work.
    EXPECT_FALSE(tickProcNet());
    EXPECT_FALSE(isThere(1));
    Clock::advance(0.24);
    EXPECT_TRUE(tickProcNet());
    EXPECT_TRUE(isThere(1));
    EXPECT_FALSE(isThere(2));
    EXPECT_TRUE(tickProcNet());
    // One tick adds player 2 and also handles the two commands behind him. A tick admits one
    // arrival but does not stop at other commands.
    EXPECT_FALSE(isThere(1));
    EXPECT_EQ(getObject(oid(2))->getPos(), (Cell{50, 51}));
}

TEST_F(ObjectQueue, WhatIsSaidOfOneWhoWaitsFollowsHimInItsOrder) {
    const auto allMount = [&](int mount) {
        for (int number = 0; number < 5; ++number)
            game.server.player().script("s2c_mount_update_ref", Value::table({{"oid", oid(number)}, {"mount", mount}}));
    };
    game.server.player().send(S2C_ADDOBJECT_ALL, crowd(5));
    allMount(101);
    ASSERT_TRUE(game.waitUntil([] { return isThere(1); }));
    ASSERT_FALSE(isThere(4));
    // Sent while some players are present and others still wait. If 101 were applied later for a
    // waiting player, or 201 were lost, the final mounts would differ.
    allMount(201);
    game.wait(1);
    for (int number = 0; number < 5; ++number) EXPECT_EQ(getObject(oid(number))->mountId, 201) << number;
}

TEST_F(ObjectQueue, NpcsDontWaitAndAnOlderRemovalDoesntUndoThem) {
    arrives(1, OBJECT_NPC);
    arrives(2, OBJECT_NPC);
    ASSERT_TRUE(isThere(1));
    // The own object is refused with a log entry, and the unknown 99 must not stop the rest of the
    // list.
    delAllObject(Value::list({m_selfOid, oid(2), oid(99)}));
    EXPECT_TRUE(wasLogged("cannot delete me"));
    EXPECT_NE(getSelfObject(), nullptr);
    EXPECT_FALSE(isThere(2));

    delSceneObjectInTurn(oid(1));
    // The NPC skips the queue and so overtakes the removal queued before it. That removal belongs
    // to the earlier NPC and must not take the new one.
    arrives(1, OBJECT_NPC);
    game.wait(0.5);
    EXPECT_TRUE(isThere(1));
}

TEST_F(ObjectQueue, AMapSwitchAppliesOnlyWhatConcernsTheTeam) {
    const auto member = [](int64_t id, int leave) { return Value::table({{"oid", id}, {"leave", leave}}); };
    // Player 1 is in the team and player 2 has left it, so of the three waiting only 1 is let in;
    // the others are dropped.
    hearScript("s2c_team_member", Value::list({member(m_selfOid, 0), member(oid(1), 0), member(oid(2), 1)}));
    for (const int number : {3, 2, 1}) arrives(number);
    addSocketCmd({S2C_FEATURE, toJson(Value::table({{"oid", m_selfOid}, {"feature", Value::table({{"wq", 3}})}}))});
    runCmdList();
    EXPECT_TRUE(isThere(1));
    EXPECT_FALSE(isThere(2) || isThere(3));
    EXPECT_EQ(me().wq, 3);
    EXPECT_EQ(waitingAdds(), 0u);
}

TEST_F(ObjectQueue, TheLimitRefusesOnlyNewPlayersAndPets) {
    setObjectViewNumber(0);
    EXPECT_EQ(objectMax, 6);
    hear(S2C_ADDOBJECT_ALL, crowd(8));
    game.wait(1);
    EXPECT_TRUE(isThere(5));
    EXPECT_FALSE(isThere(6));

    // Being listed here lets player 12 in although the limit of 6 is reached. The monster passes
    // by its type, and player 0 is already present, so his record just moves him.
    reqireObject.insert(oid(12));
    arrives(10, OBJECT_SUMMONER);
    arrives(11, OBJECT_MONSTER);
    arrives(12);
    arrives(0, OBJECT_HUMAN, {90, 91});
    game.wait(1);
    EXPECT_FALSE(isThere(10));
    EXPECT_TRUE(isThere(11) && isThere(12));
    EXPECT_EQ(getObject(oid(0))->getPos(), (Cell{90, 91}));

    hear(S2C_DELOBJECT_LIST, Value::list({oid(0), oid(1), oid(2)}));
    add(record(oid(7), OBJECT_HUMAN, kHome));
}

TEST_F(ObjectQueue, RemovalsSpareWhatTheyShould) {
    add(record(oid(1), OBJECT_HUMAN, kHome));
    arrives(2, OBJECT_NPC);
    AddTaskNpc(1, Value::table({{"1", 7}, {"2", 1001}, {"3", 1000501}, {"4", 9}, {"5", 9}, {"6", "老者"}}));
    arrives(3);
    // With true the NPCs stay, but player 3 has to go as well although he is still waiting in the
    // queue.
    On_S2C_DEL_ALL_OBJECT(true);
    game.wait(0.5);
    EXPECT_FALSE(isThere(1) || isThere(3));
    EXPECT_TRUE(isThere(2));
    hear(S2C_DEL_ALL_OBJECT);
    EXPECT_FALSE(isThere(2));
    // What remains is the own object and the task NPC; the next call removes the latter too.
    EXPECT_EQ(allObjects().size(), 2u);

    removeTypeObject(EObjectType_Npc);
    EXPECT_EQ(allObjects().size(), 1u);
    const int64_t marker = createObjectEx(10037)->m_ullOid;
    getObject(marker)->destroy();
    EXPECT_EQ(getObject(marker), nullptr);
    // Type 0 removes the own object as well.
    removeTypeObject(0);
    EXPECT_EQ(KMBaseObject::getObject(m_selfOid), nullptr);
}

TEST_F(ObjectQueue, ANewRoleSeesNothingOfTheLast) {
    add(record(oid(1), OBJECT_HUMAN, kHome));
    arrives(2);
    sxtbBuffId = g_ITEM_XUAN_YUN;
    Registry::instance().runResets();
    // Gives the queue time to run: player 2 was still waiting at the reset and must not appear
    // afterwards.
    game.wait(0.5);
    EXPECT_TRUE(allObjects().empty());
    EXPECT_EQ(sxtbBuffId, g_ITEM_NO_SXTB_BUFF);
}

}  // namespace
}  // namespace vuro
