/*
 * Feeds server records and messages to the client and checks the objects that result: their looks,
 * speed, marks, pets, task NPCs and hiding. add() delivers a record and returns the object, while
 * hear() and hearScript() deliver later messages about it. Where reading of raw text matters, the
 * tests send it over the server connection instead. A further group covers cases in which an
 * object is replaced, released or kept although its record is damaged.
 */
#include "world/registry/ServerObjects.h"

#include "config/combat/PetsConf.h"
#include "config/world/BodyIds.h"
#include "core/constants/NodeTags.h"
#include "core/constants/ObjectKeys.h"
#include "engine/world/SceneManager.h"
#include "network/Protocol.h"
#include "server/net/Connection.h"
#include "support/CallLog.h"
#include "support/OpenField.h"
#include "world/looks/ObjectEffects.h"
#include "world/map/MapManager.h"
#include "world/object/BodyClips.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"
#include "world/registry/AutoRelease.h"
#include "world/registry/ClientObjects.h"

namespace vuro {
namespace {

using namespace ObjectMng;
using testing::ElementsAre;
using ServerObjects = OpenField;

TEST_F(ServerObjects, ARecordDressesItsObjectAndTheNextReplacesIt) {
    // The record names weapon but no hair, so the hair has to come from the role of the body.
    const Value look = Value::table({{"wbody", roleWeaponModel(2)}, {"wq", 1}});
    BaseObject& other = add(record(oid(1), OBJECT_HUMAN, {120, 60},
                                   {{g_OBJ_FEATURE, look},
                                    {g_OBJ_SPEED, 150},
                                    {g_OBJ_DIR, 5},
                                    {g_OBJ_CID, oid(8)},
                                    {g_OBJ_FIGHTSTAT, 1},
                                    {g_OBJ_TEAMLEADER, 1}}));
    EXPECT_EQ(getCharIdObject(oid(8)), &other);
    EXPECT_EQ(getObject(oid(2)), nullptr);
    EXPECT_EQ(other.m_iBodyId, roleBodyModel(2));
    EXPECT_EQ(other.GetBodyPartId(OBJECTBODY_WEAPON), roleWeaponModel(2));
    EXPECT_EQ(other.GetBodyPartId(OBJECTBODY_HAIR), roleHairModel(2));
    EXPECT_EQ(other.m_iFaceDir, 5);
    // Speed is a percentage of the normal one, so 150 gives 1.5 times the player's own.
    EXPECT_FLOAT_EQ(other.m_fSpeed, 1.5f * me().m_fSpeed);
    EXPECT_TRUE(other.effects().getEffect(g_Effect_FIGHTING) && other.child(LEADER_TAG) && other.child(NICKNAME_TAG));

    // The object stays the same, but the record replaces its whole state: weapon, fighting effect
    // and leader mark are not mentioned any more and must go.
    EXPECT_EQ(&add(record(oid(1), OBJECT_HUMAN, {122, 60}, {{g_OBJ_BODY, 3}, {g_OBJ_MOUNT, 1}})), &other);
    EXPECT_EQ(other.mountId, 1);
    EXPECT_EQ(other.GetBodyPartId(OBJECTBODY_WEAPON), 0);
    EXPECT_EQ(other.GetBodyPartId(OBJECTBODY_HAIR), roleHairModel(3));
    EXPECT_FALSE(other.effects().getEffect(g_Effect_FIGHTING) || other.child(LEADER_TAG));

    BaseObject& herb =
        add(record(oid(2), OBJECT_NPC, kHome, {{g_OBJ_NTP, g_OBJECT_NPC_TYPE_CAIJI}, {g_OBJ_BODY, 8999}}));
    EXPECT_EQ(herb.getObjName(), "路人");
    EXPECT_EQ(herb.child(NICKNAME_TAG), nullptr);
    // Body 8999 cannot be used, so the default NPC body is shown.
    EXPECT_EQ(herb.mRealBodyId, mDefNpcBodyId);
}

TEST_F(ServerObjects, AWalkInProgressGoesOnAlsoAlongOneAxis) {
    // Start and goal share y = 60, so movement along one axis must count as a walk. The direction
    // sent is 0, left, but walking to the right turns the figure to 4.
    BaseObject& other = add(record(oid(1), OBJECT_HUMAN, {100, 60}, {{g_OBJ_EX, 120}, {g_OBJ_EY, 60}, {g_OBJ_DIR, 0}}));
    EXPECT_EQ(targetOf(other), (Cell{120, 60}));
    EXPECT_EQ(other.m_iFaceDir, 4);
}

TEST_F(ServerObjects, TheOwnObjectIsBuiltAnewOnceAfterLogin) {
    BaseObject& pet = add(record(oid(2), OBJECT_SUMMONER, kHome, {{"owneroid", m_selfOid}}));
    setLoginData(LoginRecord::read(game.server.player().loginRecord()));
    const int64_t first = me().GetCreateOrderId();
    // The first own record after the login data makes a new object, and the next one reuses it.
    // The pet arrived earlier and has to be handed to the new object, or it would follow one that
    // is gone.
    const int64_t second = add(game.server.player().objectRecord()).GetCreateOrderId();
    EXPECT_NE(second, first);
    EXPECT_EQ(pet.leader(), &me());
    EXPECT_EQ(add(game.server.player().objectRecord()).GetCreateOrderId(), second);

    add(record(oid(1), OBJECT_ACTOR, kHome));
    // Another actor's arrival must not take control or the view away from the player.
    EXPECT_EQ(SceneManager::getInstance().GetControlObject(), &me());
    EXPECT_EQ(SceneManager::getInstance().GetBindViewObject(), &me());
}

TEST_F(ServerObjects, TheOwnPetTakesItsTableBodyAFreeCellAndFollows) {
    showField({{kHome.x + 3, kHome.y - 3}});
    const PetRow& row = PetsConf::data().back();
    BaseObject& pet = add(record(oid(1), OBJECT_SUMMONER, {5, 5}, {{g_OBJ_ID, row.id}, {"owneroid", m_selfOid}}));
    EXPECT_EQ(pet.m_iBodyId, BodyClips::convert3DBody(row.body));
    EXPECT_EQ(pet.mObjType, OBJECT_SUMMONER_ME);
    // The record's cell 5,5 is not used. The pet is put three cells to the left and three up from
    // the player, since the cell on the right was given to showField, and the server is told once.
    EXPECT_THAT(game.server.received(C2S_CURRPOS),
                ElementsAre(Value::table({{"oid", oid(1)}, {"x", kHome.x - 3}, {"y", kHome.y - 3}, {"f", 2}})));
    me().GotoPos(kHome.x + 25, kHome.y);
    letAllArrive();
    // The pet follows at a distance, so after a walk of 25 cells it stops about 7 short of the
    // player.
    EXPECT_NEAR(cellsBetween(pet, me()), 7, 1);

    hear(S2C_DELOBJECT, Value::table({{"1", oid(1)}}));
    EXPECT_EQ(me().mPetOid, 0);
    EXPECT_EQ(me().GetFollowerCount(), 0);
}

TEST_F(ServerObjects, MessagesChangeLooksSpeedAndMarks) {
    BaseObject& other = add(record(oid(1), OBJECT_HUMAN, {120, 60}));
    const auto about = [](const char* key, Value value) { return Value::table({{"oid", oid(1)}, {key, value}}); };
    const float speed = other.m_fSpeed;
    // 200 doubles the speed. 0 and -5 are ignored, so the doubled value is still there after each
    // of them.
    for (const int percent : {200, 0, -5}) {
        hear(S2C_SPEED, about("speed", percent));
        EXPECT_FLOAT_EQ(other.m_fSpeed, 2 * speed) << percent;
    }
    // 1 shows the mark and 0 removes it, while 2 leaves it as it was: shown after 1, absent after
    // 0.
    for (const auto& [flag, shown] : {std::pair{1, true}, {2, true}, {0, false}, {2, false}}) {
        hearScript("s2c_team_leader_ref", about("is_leader", flag));
        EXPECT_EQ(other.child(LEADER_TAG) != nullptr, shown) << flag;
    }

    hearScript("s2c_mount_update_ref", about("mount", 1));
    EXPECT_EQ(other.mountId, 1);
    // The clothes number sits above the low 16 bits of cc: 1 << 16 gives 1, which is added to the
    // role's clothes model. A small cc, such as the 8 in the dye test, is a colour.
    hear(S2C_FEATURE, about("feature", Value::table({{"cc", 1 << 16}, {"wbody", roleWeaponModel(2)}, {"sc", 1}})));
    EXPECT_EQ(game.server.receivedScripts("L_C2S_M_13_1").size(), 1u);
    hearScript("s2c_add_object", about("mount", 0));
    EXPECT_EQ(other.GetBodyPartId(OBJECTBODY_CLOTHES), roleClothesModel(2) + 1);
    EXPECT_EQ(other.GetBodyPartId(OBJECTBODY_WEAPON), roleWeaponModel(2));

    hear(S2C_IN_FIGHT, Value::table({{"1", 1}, {"2", oid(1)}}));
    EXPECT_EQ(other.mFightStat, 1);
    // Walking ends the fighting state without a separate message for it.
    hear(S2C_WALKTO, walk(oid(1), {120, 60}, {125, 60}));
    EXPECT_EQ(other.mFightStat, 0);
}

TEST_F(ServerObjects, NewDyeStaysOffABorrowedShape) {
    constexpr int kStoneGrey = 8, kGreyMode = 2;
    const auto modeAfterDyeing = [&](int number, int shape) {
        BaseObject& other = add(record(oid(number), OBJECT_HUMAN, {120, 60}, {{OBJECT_CHANGESHAPE_BODY, shape}}));
        hear(S2C_FEATURE, Value::table({{"oid", oid(number)}, {"feature", Value::table({{"cc", kStoneGrey}})}}));
        // The mode is read after half a second, so that the model and its dye have had time to
        // arrive.
        game.wait(0.5);
        return other.body3D()->mSprite3D()->colorMode();
    };
    EXPECT_EQ(modeAfterDyeing(1, 0), kGreyMode);
    // A figure shown in another shape keeps that shape's own colours, so the mode stays 0.
    EXPECT_EQ(modeAfterDyeing(2, 1000501), 0);
}

TEST_F(ServerObjects, BadRecordsHarmNobody) {
    for (const MessageCode code : {S2C_ADDOBJECT, S2C_ADDOBJECT_ALL, S2C_DELOBJECT, S2C_DELOBJECT_LIST, S2C_WALKTO,
                                   S2C_RESETPOS, S2C_IN_FIGHT, S2C_FEATURE, S2C_SPEED, S2C_OBJECT_BASE_SHAPE}) {
        // The texts are empty, cut off, or well-formed JSON of the wrong kind. They are sent raw
        // so that they reach the client's reader unchanged.
        for (const char* text : {"", "{", "7", "[null,[],\"x\"]", R"({"1":-4,"oid":{}})"})
            game.server.player().connection->sendText(code, text);
    }
    game.wait(2);
    EXPECT_EQ(allObjects().size(), 1u);

    int number = 0;
    for (const Value& junk : {Value(INT64_MAX), Value(INT64_MIN), Value(-1), Value("x"), Value::list({1})}) {
        // The owner is the object itself, so following the owner must not run in a circle.
        Value look, wild = Value::table({{"owneroid", oid(++number)}});
        for (const char* key : {"w", "wbody", "wq", "hc", "cc", "sc", "ck"}) look.set(key, junk);
        for (int key = 2; key <= 62; ++key) wild.set(std::to_string(key), junk);
        // The oid is set last and stays valid, so the junk in the other fields is really read; the
        // object must appear all the same.
        add(wild.set(g_OBJ_OID, oid(number)).set(g_OBJ_FEATURE, look));
        Value moves = Value::table({{"oid", oid(number)}, {"wt", number % 2}, {"feature", look}});
        for (const char* key : {"x", "y", "ex", "ey", "et", "followerTarget", "FR", "speed"}) moves.set(key, junk);
        for (const MessageCode code : {S2C_WALKTO, S2C_SPEED, S2C_FEATURE, S2C_RESETPOS}) hear(code, moves);
    }
    // A number written as text is accepted, so "12" gives x = 12.
    EXPECT_EQ(add(record(oid(9), OBJECT_HUMAN, {9, 9}).set(g_OBJ_X, "12")).getPos(), (Cell{12, 9}));
    EXPECT_EQ(me().getPos(), kHome);
}

TEST_F(ServerObjects, MazeBlocksWaitForTheMazeButNotForEver) {
    for (const bool finishes : {true, false}) {
        MapManager::mgLoading = true;
        SceneManager::blocks().set({1, 0}, BlockGrid::kWall);
        game.server.player().connection->sendText(S2C_MAP_BLOCK, "ab");
        // While the maze is loading the message is held back and the wall at 1,0 stays. It is
        // applied soon after loading ends, or without that end somewhere between 14 and 20
        // seconds.
        game.wait(finishes ? 1 : 14);
        EXPECT_TRUE(SceneManager::IsBlock(1, 0));
        MapManager::mgLoading = !finishes;
        game.wait(finishes ? 0.3 : 6);
        EXPECT_FALSE(SceneManager::IsBlock(1, 0));
    }
}

TEST_F(ServerObjects, ATaskNpcBelongsToTheLastTaskThatNamedIt) {
    const auto npc = [](int map, int x, const char* name) {
        return Value::table({{"1", 77}, {"2", map}, {"3", 5}, {"4", x}, {"5", 60}, {"6", name}, {"7", 6}});
    };
    // An NPC for another map is not shown, and the text entry in the list is passed over.
    AddTaskNpcList(1, std::vector<Value>{npc(9999, 1, "远方"), "junk"});
    EXPECT_FALSE(GetTaskObjectByNpcid(77));
    AddTaskNpc(1, npc(MapManager::mMapId, 120, "老者"));
    AddTaskNpc(2, npc(MapManager::mMapId, 125, "仙人"));
    // Both tasks name NPC 77, and the second has taken it over, so ending the first must leave it
    // standing.
    DelTaskNpc(1);

    const auto found = GetTaskObjectByNpcid(77);
    ASSERT_TRUE(found);
    EXPECT_EQ(found->taskId, 2);
    EXPECT_EQ(found->object, getNpcIdObject(77));
    EXPECT_EQ(found->object->getPos(), (Cell{125, 60}));
    EXPECT_EQ(found->object->getObjName(), "仙人");
    EXPECT_EQ(found->object->m_iFaceDir, 6);
    EXPECT_EQ(found->object->GetBodyPartId(OBJECTBODY_HAIR), roleHairModel(5));
    EXPECT_TRUE(IsTaskNpc(found->object->m_ullOid));
    DelTaskNpc(2);
    EXPECT_EQ(allObjects().size(), 1u);
}

TEST_F(ServerObjects, AnObjectThatReleasesItselfPlaysItsRemainingPassesFirst) {
    std::map<int64_t, int> passes;
    // The handler refers to the local map, so it has to be unregistered before the test returns.
    KMBaseObject::registerObjectNotify<ObjectEvent::AnimationLoop>(
        "count", [&](KMBaseObject& object, const auto& loop) { passes[object.m_ullOid] = loop.loopCount; });
    createObjectEx(10037, 0, oid(1));
    AutoRelease& release = createObjectEx(10037, 0, oid(2))->component<AutoRelease>();
    release.mbAutoRelease = true;
    release.miLoopLeftNum = 2;
    EXPECT_TRUE(game.waitUntil([] { return !getObject(oid(2)); }));
    EXPECT_NE(getObject(oid(1)), nullptr);
    // The plain object plays the same animation from the start and serves as a counter: two passes
    // left plus the one that ends them make three.
    EXPECT_EQ(passes[oid(1)], 3);
    KMBaseObject::registerObjectNotify<ObjectEvent::AnimationLoop>("count", nullptr);
}

TEST_F(ServerObjects, ObjectsTurnToThePlayerAndAWeddingHidesTheGuests) {
    BaseObject& bride = add(record(oid(1), OBJECT_HUMAN, {kHome.x + 5, kHome.y}));
    BaseObject& groom = add(record(oid(2), OBJECT_HUMAN, {kHome.x - 5, kHome.y}));
    for (const int number : {1, 2}) turnObjectFaceMe(oid(number));
    EXPECT_FLOAT_EQ(bride.m_fFaceAngle, 270);
    EXPECT_FLOAT_EQ(groom.m_fFaceAngle, 90);

    // Called twice on purpose: a single call with false must be enough to undo both.
    for (int twice = 0; twice < 2; ++twice) MarrayHideAllObject(true, oid(1), 1);
    EXPECT_EQ(me().mHideValue, OBJECT_HIDE_HUNLI);
    // Neither of the couple is hidden, and the view moves to the bride until the ceremony is over.
    EXPECT_EQ(bride.mHideValue | groom.mHideValue, 0);
    EXPECT_EQ(SceneManager::GetBindViewObjectId(), oid(1));
    MarrayHideAllObject(false);
    EXPECT_EQ(me().mHideValue, 0);
    EXPECT_EQ(SceneManager::GetBindViewObjectId(), m_selfOid);
}

}  // namespace
}  // namespace vuro
