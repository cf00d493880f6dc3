/*
 * Checks what a figure shows when mount, wing, cloak, shape, passenger and pet change in different
 * orders. Changes come in by direct calls to the riding part, by new records for an oid already in
 * view, or by server messages through tell(). The result is then read as the list of drawn model
 * numbers. For shared mounts, the driver's figure draws both people and the passenger's own figure
 * is hidden, so many checks look at the two together.
 */
#include "features/chat/ChatLines.h"
#include "features/settings/SetUpInfo.h"
#include "support/CallLog.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/UIManager.h"
#include "world/looks/Looks.h"
#include "world/team/Team.h"
#include "world/walk/ServerWalks.h"

namespace vuro {
namespace {

using namespace MultiRiderMng;
using testing::ElementsAre;

// Role 1 shows as body 1 with the parts 3000 and 5000. On the deer, model 401 is the outer one and
// the same figure sits inside it.
constexpr char kOnFoot[] = "1 3000 5000", kOnDeer[] = "401 1 3000 5000";

class Riding : public Looks {
protected:
    static ObjectRecord driver(int64_t oid, int64_t passenger) {
        ObjectRecord record = player(oid);
        record.mount = kTurtle;
        // The driver's seat names the mount under "1" and the passenger under "2". The passenger's
        // seat uses "11" and "12" for the mount and the driver. An oid of 0 means an empty seat.
        record.driverSeat = Value::table({{"1", kTurtle}, {"2", passenger}});
        return record;
    }
    static ObjectRecord passenger(int64_t oid, int64_t driver) {
        ObjectRecord record = player(oid, 2);
        record.passengerSeat = Value::table({{"11", kTurtle}, {"12", driver}});
        return record;
    }
    static std::string modelsOf(int64_t oid) { return models(*ObjectMng::getObject(oid)); }
};

TEST_F(Riding, EveryOrderOfChangesEndsInTheLastLookAlsoWhileModelsLoad) {
    using Change = void (*)(BaseObject&);
    // Each pair of these changes is tried, a change followed by itself included: 36 pairs, once
    // within a single frame and once with a frame after each change, so that a model may arrive
    // late and must not replace a newer one.
    const Change changes[] = {
        [](BaseObject& it) { it.riding().SetMount(kCrane); },
        [](BaseObject& it) { it.riding().SetMount(kTurtle); },
        [](BaseObject& it) { it.riding().SetMount(0); },
        [](BaseObject& it) { it.riding().shapeBody = kBoarShape, it.riding().ChangeShape(); },
        [](BaseObject& it) { it.riding().shapeBody = 3, it.riding().ChangeShape(); },
        [](BaseObject& it) { it.ck = kCloak, it.riding().ChangeShape(); },
    };
    int64_t oid = 10;
    for (const bool waits : {false, true}) {
        for (const Change first : changes) {
            for (const Change second : changes) {
                ObjectRecord record = player(++oid);
                record.wing = 2;
                BaseObject& object = add(record);
                for (const Change change : {first, second}) {
                    change(object);
                    if (waits) game.frames();
                }
                // Shape and cloak are both cleared before the call that applies them, so that only
                // the mount set next decides the final look.
                object.riding().shapeBody = object.ck = 0;
                object.riding().ChangeShape();
                // The oid runs on through the pairs, so its parity depends on the second change
                // alone: after the crane, for example, it is odd and the figure ends on the deer,
                // after the turtle it is even and ends on foot. The wing, model 730, must outlast
                // it all.
                object.riding().SetMount(oid % 2 ? kDeer : 0);
                game.frames(2);
                EXPECT_EQ(models(object), std::string(oid % 2 ? kOnDeer : kOnFoot) + " 730") << oid;
                object.destroyObject();
            }
        }
    }
}

TEST_F(Riding, TheOwnFigureIsNeverMissing) {
    // No frame passes between adding and looking: the player's own models must be there at once,
    // also when the figure is added again with the logon flag set.
    EXPECT_EQ(models(add(player(kMe))), kOnFoot);
    ObjectMng::m_addMeLogon = true;
    EXPECT_EQ(models(add(player(kMe))), kOnFoot);
}

TEST_F(Riding, MountOrCloakIsTheOwnersChoice) {
    struct Case {
        int mount, sc, ck;
        const char* shown;
    };
    BaseObject& object = arrived(player(5));
    const float standing = object.getObjectTopPos();
    // With both a mount and a cloak, sc decides: 2 shows the cloak on foot, 1 the mount without
    // the cloak. If there is only one of them, that one shows whatever sc says.
    for (const auto& [mount, sc, ck, shown] :
         {Case{kDeer, 2, kCloak, "1 3000 5000 30000"}, Case{kDeer, 1, kCloak, kOnDeer},
          Case{0, 1, kCloak, "1 3000 5000 30000"}, Case{kDeer, 2, 0, kOnDeer}}) {
        object.mountId = mount, object.sc = sc, object.ck = ck;
        EXPECT_FALSE(object.riding().ChangeShape());
        game.frames(2);
        EXPECT_EQ(models(object), shown);
        // A cloak only hides the mount. The number stays, so the mount can come back when the
        // choice changes.
        EXPECT_EQ(object.mountId, mount);
        EXPECT_EQ(object.getObjectTopPos() > standing, object.body3D()->isRiding());
    }
}

TEST_F(Riding, TheFlyButtonFollowsTheOwnMountUnlessItIsOnlyHidden) {
    ObjectRiding& me = arrived(player(kMe)).riding();
    std::vector<bool> told;
    const Subscription listening = homeSignals.flightChanged.subscribe([&] { told.push_back(me.isOnFlyMount()); });
    me.SetMount(kCrane);
    // With the second argument the mount is only hidden: no signal goes out and the player still
    // counts as flying. The deer then ends the flight, and a stranger's crane is not announced,
    // which leaves two signals.
    me.SetMount(0, true);
    EXPECT_TRUE(me.isOnFlyMount());
    me.SetMount(kDeer);
    add(player(5)).riding().SetMount(kCrane);
    EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(Riding, AShapeHidesEquipmentAndRidesOnlyIfItCan) {
    ObjectRecord record = player(kMe);
    record.mount = kDeer;
    record.wing = 11;
    BaseObject& me = arrived(record);
    tell("S62", R"({"1": 1000104})");
    // Shape 104 can ride, so the deer stays under it, but the body parts and the wing effect go.
    EXPECT_EQ(models(me), "401 104");
    EXPECT_EQ(me.effects().effectInSlot(OBJECTBODY_WING1), 0);
    // This message names the person under "1" and the shape under "2", while S62 speaks of the
    // player alone. The 201 drawn is the boar, body 1000201, not the crane, whose mount number is
    // also 201. It goes on foot but must not forget the deer, which returns with the wing once the
    // shape is 0.
    tell("s2c_shape_chg_ref", R"({"1": 1, "2": 201})");
    EXPECT_EQ(models(me), "201");
    EXPECT_EQ(me.mountId, kDeer);
    tell("S62", R"({"1": 0})");
    EXPECT_EQ(models(me), kOnDeer);
    EXPECT_EQ(me.effects().effectInSlot(OBJECTBODY_WING1), 50001);
}

TEST_F(Riding, ANewRecordTakesOffWhatItDoesNotName) {
    ObjectRecord record = player(5);
    record.mount = kDeer, record.wing = 2, record.feature->ck = kCloak;
    arrived(record);
    // The second record has the same oid but no mount, wing or cloak. What is left out counts as
    // taken off, not as unchanged.
    EXPECT_EQ(models(arrived(player(5))), kOnFoot);
}

TEST_F(Riding, TheSettingHidesOnlyStrangersMounts) {
    Team::getInstance().setTeamMember(json(R"([{"oid": 1, "leader": 1}, {"oid": 2}])"));
    // The player and the team mate keep their mounts. Among the others the border lies at 2 to the
    // power of 32: the oid just below it is hidden, the one on it is not.
    const std::pair<int64_t, bool> keeps[] = {{kMe, true}, {2, true}, {4294967295, false}, {4294967296, true}};
    for (const auto& [oid, kept] : keeps) add(player(oid)).riding().SetMount(kDeer);
    for (const bool hide : {true, false}) {
        applySetUpInfo({.othersMounts = !hide});
        game.frames(2);
        // Once the setting is back, the mounts must return without a new record.
        for (const auto& [oid, kept] : keeps) EXPECT_EQ(modelsOf(oid), kept || !hide ? kOnDeer : kOnFoot) << oid;
    }
}

TEST_F(Riding, SpeedFollowsFlightBuffsAndMount) {
    BaseObject& racer = arrived(npc(5));
    racer.riding().updateSpeed({0, 0, true});
    EXPECT_FLOAT_EQ(racer.m_fSpeed, 228);
    racer.riding().setSpeedChange(0);
    racer.riding().updateSpeed({0, 0, false});
    // A change of 0 leaves a tiny speed rather than zero.
    EXPECT_FLOAT_EQ(racer.m_fSpeed, 0.0019f);
    // 190 is the plain speed. Buff 3 makes it 228, a fifth more, and buff 4 makes it 152, a fifth
    // less. Buff 99 changes nothing and must also take away the status icon of the buff before it.
    for (const auto& [buff, speed] : {std::pair{3, 228}, {4, 152}, {99, 190}}) {
        tell("XZSP_NPC_BUFF", toJson(Value::table({{"npc_oid", 5}, {"buff_id", buff}})));
        EXPECT_FLOAT_EQ(racer.m_fSpeed, float(speed));
        EXPECT_EQ(racer.child(STATUSICON_TAG) != nullptr, buff != 99);
    }
}

TEST_F(Riding, TwoShareAMountWhoeverComesIntoViewFirst) {
    for (const bool driverFirst : {true, false}) {
        arrived(driverFirst ? driver(5, 6) : passenger(6, 5));
        arrived(driverFirst ? passenger(6, 5) : driver(5, 6));
        // The driver's figure holds both sitting bodies, 15 and 16, and the mount 411, whichever
        // record came first. The passenger's own figure shows nothing, and the second body is
        // owned by the driver.
        EXPECT_EQ(modelsOf(5), "15 16 411");
        EXPECT_EQ(modelsOf(6), "");
        EXPECT_EQ(ObjectMng::getObject(5)->GetBindEffect(OBJECTBODY_MULTIRIDER2)->m_ulOwnerId, 5);
        EXPECT_EQ(getMultiRiderTypeByOid(5), 1);
        EXPECT_EQ(getMultiRiderTypeByOid(6), 2);
        ObjectMng::removeAllObject();
    }
}

TEST_F(Riding, WhatAPassengerSaysStandsOverBoth) {
    BaseObject& seen = arrived(driver(5, 6));
    arrived(passenger(6, 5));
    // The sender is given by character id, and 106 is the passenger. The bubble has to hang on the
    // driver, because the passenger's own figure is not drawn.
    ChatLines::getInstance().addMsgData(
        {.type = std::string(curChatChannel), .msg = "好风景", .info = ChatSender{.id = 106}});
    EXPECT_TRUE(seen.child(TALK_TAG));
}

TEST_F(Riding, APassengerIsSeenAgainHoweverTheRideEnds) {
    // The ways a ride can end, each with what the driver shows afterwards: an empty seat, both
    // seats cleared, no mount, a change of shape, a new record, or the driver gone. Null marks the
    // last one, where there is no figure left to look at.
    const std::pair<std::function<void()>, const char*> endings[] = {
        {[&] { tell("S115", R"({"1": 5, "55": {"1": 1001, "2": 0}})"); }, "15 411"},
        {[&] { tell("S115", R"({"1": 6})"), tell("S115", R"({"1": 5})"); }, "15 411"},
        {[&] { ObjectMng::getObject(5)->riding().SetMount(0); }, kOnFoot},
        {[&] { tell("s2c_shape_chg_ref", R"({"1": 5, "2": 1000104})"); }, "411 104"},
        {[&] { arrived(player(5)); }, kOnFoot},
        {[&] { ObjectMng::destroyObjectByOid(5); }, nullptr},
    };
    for (const auto& [end, driverShows] : endings) {
        add(driver(5, 6));
        arrived(passenger(6, 5));
        end();
        game.frames(2);
        // The passenger has role 2, so this is the full standing figure again, with its own parts.
        EXPECT_EQ(modelsOf(6), "2 3050 5050");
        EXPECT_TRUE(ObjectMng::getObject(6)->isDrawnInThisScene());
        if (driverShows) {
            EXPECT_EQ(modelsOf(5), driverShows);
        }
        ObjectMng::removeAllObject();
    }
}

TEST_F(Riding, OnlyRolesShareAMountAndTheirDyeStaysOffIt) {
    add(npc(4));
    ObjectRecord dyed = driver(5, 0);
    dyed.feature->cc = 2;
    BaseObject& object = arrived(dyed);
    // On a mount the outer model is the animal, which must keep its own colours. The dye further
    // down is put on a person on foot, where the outer model is the body.
    EXPECT_EQ(object.body3D()->mSprite3D()->colorMode(), 0);
    EXPECT_EQ(getMultiRiderType(&object), -1);
    dyed = player(6);
    dyed.feature->cc = 8;
    EXPECT_EQ(arrived(dyed).body3D()->mSprite3D()->colorMode(), 2);
    // Refused in turn: a trader as driver, a trader as passenger, a mount with one seat, and an
    // oid that nobody has.
    EXPECT_FALSE(rideMultiMount(kTurtle, 4));
    EXPECT_FALSE(rideMultiMount(kTurtle, 5, 4));
    EXPECT_FALSE(rideMultiMount(kDeer, 5));
    EXPECT_FALSE(rideMultiMount(kTurtle, 404));
}

TEST_F(Riding, WhatThePlayerMayOfferATeamMate) {
    BaseObject& me = arrived(driver(kMe, 0));
    EXPECT_EQ(getObjectRideType(3).kind, RideAction::None);
    Team::getInstance().setTeamMember(
        json(R"([{"oid": 2, "leader": 1}, {"oid": 1}, {"oid": 3}, {"oid": 4, "leave": 1}])"));
    int refreshes = 0;
    const Subscription watch = Team::getInstance().changed.subscribe([&] { ++refreshes; });
    // Gives one digit for each oid from 1 to 5: the player, the leader, a member, a member who is
    // away, and somebody outside the team.
    const auto offers = [&](std::string_view asDriver, std::string_view asPassenger) {
        setObjectOnMultiMount(me, json(asDriver), json(asPassenger));
        std::string kinds;
        for (int oid = 1; oid <= 5; ++oid) kinds += std::to_string(getObjectRideType(oid).kind);
        return kinds;
    };
    EXPECT_EQ(offers("0", "0"), "00300");
    EXPECT_EQ(offers(R"({"2": 3})", "0"), "00400");
    // The passenger now comes as text instead of a number and must count as the same one. That is
    // why four calls bring only two refreshes: when 3 sits down, and when the player becomes the
    // passenger of 2.
    EXPECT_EQ(offers(R"({"2": "3"})", "0"), "00400");
    EXPECT_EQ(offers("0", R"({"12": 2})"), "55000");
    EXPECT_EQ(getObjectRideType(kMe).oid, 2);
    EXPECT_EQ(refreshes, 2);
    // The deer has no second seat, so the offer that member 3 got with an empty turtle disappears.
    me.mountId = kDeer;
    EXPECT_EQ(offers("0", "0"), "00000");
}

TEST(SeatOffsets, ForgiveBlanksAndGaps) {
    EXPECT_EQ(getOffsetArray(" 1 * 2 | 3*4"), (Offsets{Vec2(1, 2), Vec2(3, 4)}));
    // An empty piece gives a zero offset, x counts as 0, and a lone 7 is taken as the first
    // number. There are eight places, so the ninth pair is dropped.
    EXPECT_EQ(getOffsetArray("|x*-5|7|||||8*8|9*9"), (Offsets{Vec2(), {0, -5}, {7, 0}, {}, {}, {}, {}, {8, 8}}));
}

TEST_F(Riding, AViewPetFollowsItsOwnerAndGoesWithHim) {
    BaseObject& owner = arrived(player(5));
    tell("GS20", R"({"poid": 5, "oid": 900, "id": 200, "name": "阿黄", "color": 360})");
    BaseObject* pet = ObjectMng::getObject(900);
    ASSERT_TRUE(pet);
    EXPECT_EQ(pet->getObjName(), "阿黄");
    EXPECT_EQ(pet->leader(), &owner);
    EXPECT_EQ(pet->body3D()->mSprite3D()->colorMode(), 2);
    ObjectMng::resetObjectPos(Value::table({{"oid", 5}, {"x", 70}, {"y", 60}}));
    // Moving the owner brings the pet along, near him but never onto his own cell.
    EXPECT_NE(pet->getPos(), owner.getPos()) << "it would hide him";
    EXPECT_LT((pet->position() - owner.position()).length(), 100);

    // An oid of 0 means no pet. A pet with the owner's own oid must not replace him. In both cases
    // the earlier pet goes, and a forced update must not bring it back.
    for (const char* noPet : {R"({"poid": 5, "oid": 0})", R"({"poid": 5, "oid": 5, "id": 200})"}) {
        tell("GS20", noPet);
        owner.riding().updateViewPet(true);
        EXPECT_EQ(ObjectMng::allObjects().size(), 1);
        EXPECT_EQ(ObjectMng::getObject(5), &owner);
    }

    applySetUpInfo({.othersPets = false});
    tell("GS20", R"({"poid": 5, "oid": 901, "id": 200})");
    // While pets are hidden the message is only remembered. Pet 901 appears when the setting
    // changes, without a second message.
    EXPECT_FALSE(ObjectMng::getObject(901));
    applySetUpInfo({});
    EXPECT_TRUE(ObjectMng::getObject(901));
    owner.destroyObject();
    EXPECT_FALSE(ObjectMng::getObject(901));
}

}  // namespace
}  // namespace vuro
