/*
 * Checks how objects walk on a map: the way they choose, their pace and facing, the events they
 * tell, and the trains that followers form. Each test sets walkers on a field with two walls,
 * orders walks with GotoPos and runs the frames itself, so nothing moves between two checks. The
 * fixture's listeners turn starts and stops into words in heard, and their order is compared as a
 * list. Listeners added by the tests go further and order walks or destroy objects from inside an
 * event.
 */
#include "support/MapScene.h"

namespace vuro {
namespace {

using namespace ObjectEvent;
using testing::ElementsAre;
using testing::IsEmpty;

class Walking : public MapScene {
protected:
    Walking() {
        // Column 30 is blocked only above row 40 in count, so a walker at row 20 can go round its
        // end. Row 150 is blocked for every x, so what lies beyond it can't be reached on foot.
        showField([](Cell cell) { return (cell.x == 30 && cell.y < 40) || cell.y == 150; });
        on<StartMove>(
            [this](auto&, const StartMove& start) {
                heard.push_back(valueToString("start ", start.firstX, ">", start.targetX, " by ", start.touchMap));
            },
            "note");
        // isAuto is set when a walk is broken off or replaced, and unset when the object reaches
        // its end.
        on<PathStop>([this](auto&, const PathStop& stop) { heard.push_back(stop.isAuto ? "stopped" : "arrived"); },
                     "note");
    }

    // Starts, moves and stops are told only on request, which is what tells is for. BodyInfo needs
    // no request: the follower test counts it on walkers made without it.
    static Ref<KMBaseObject> walker(int x, int y, bool tells = false) {
        const auto object = KMBaseObject::create();
        object->SetPos(x, y);
        if (tells) object->AddNotifyObjMsg(EMessageObjectStartMove | EMessageObjectMove | EMessageObjectPathStop);
        return object;
    }
    void rest(const Ref<KMBaseObject>& object) {
        EXPECT_TRUE(game.waitUntil([&] { return !object->IsInMove(); }, 30));
    }
    static Cell cellOf(const Ref<KMBaseObject>& object) { return cellAt(object->position()); }
};

// The arguments of GotoPos after the target are the cells to stop short, whether to extend the
// present walk, and a number that StartMove hands back as touchMap.
TEST_F(Walking, GoesRoundAWallAtAnEvenPace) {
    const auto object = walker(20, 20, true);
    int moves = 0;
    on<Move>([&](auto&, const Move& move) {
        ++moves;
        EXPECT_FALSE(SceneManager::IsBlock(cellOfPixel(move.newX), cellOfPixel(move.newY)));
    });
    ASSERT_TRUE(object->GotoPos(40, 20, 0, false, 7));
    EXPECT_EQ(object->m_iActionId, EAction_RUN);
    EXPECT_THAT(object->GetStrPath(), testing::EndsWith(R"({"x":40,"y":20}])"));
    const float length = object->GetPathTotleLen();
    // The straight way is 20 cells, but it has to pass row 40. Even in straight lines that makes
    // two legs of about 22.4 cells, hence more than 40.
    EXPECT_GT(length, 40 * kCellPixels);

    rest(object);
    // One Move is told for each frame. At 190 pixels a second and 30 frames a second, 1000 pixels
    // would take 157.9 steps, so 158 with the shorter last one.
    EXPECT_EQ(moves, std::ceil(length / 190 * 30));
    EXPECT_EQ(object->position(), centerOf({40, 20}));
    EXPECT_EQ(object->m_iActionId, EAction_IDLE);
    EXPECT_THAT(heard, ElementsAre("start 20>40 by 7", "arrived"));
}

TEST_F(Walking, FacesItsWayUnlessLocked) {
    // The index is the facing expected in m_iFaceDir. As y grows upwards, it runs from left (0)
    // through down (2) and right (4) to up (6).
    const Cell ways[] = {{-1, 0}, {-1, -1}, {0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}};
    for (int dir = 0; dir < 8; ++dir) {
        const auto object = walker(100, 100);
        object->GotoPos(100 + 5 * ways[dir].x, 100 + 5 * ways[dir].y);
        rest(object);
        EXPECT_EQ(object->m_iFaceDir, dir);
        EXPECT_NEAR(object->m_fFaceAngle, KMBaseObject::angleOfDir(dir), 0.1);
    }
    const auto locked = walker(100, 100);
    // The lock holds both facing and action: a walk to the right would otherwise give 4 and
    // EAction_RUN.
    locked->actionLocked = true;
    locked->GotoPos(110, 100);
    game.frames(3);
    EXPECT_EQ(locked->m_iFaceDir, 2);
    EXPECT_EQ(locked->m_iActionId, EAction_IDLE);
}

TEST_F(Walking, EndsWhereItsRulesSay) {
    // A stopShort or maxDeep of 0 sets no limit. With block 255 the walls count, with 0 they are
    // ignored.
    const struct {
        Cell target;
        int stopShort, maxDeep;
        uint8_t block;
        Cell end;
    } cases[] = {
        {{20, 50}, 4, 0, 255, {20, 46}},   // short of the target
        {{30, 20}, 0, 0, 255, {29, 20}},   // beside a blocked one
        {{20, 160}, 0, 0, 255, {20, 20}},  // no way
        {{20, 160}, 0, 0, 0, {20, 160}},   // over the wall
        {{40, 20}, 0, 30, 255, {20, 20}},  // the way is too long
        {{22, 20}, 5, 0, 255, {20, 20}},   // near enough already
    };
    for (const auto& one : cases) {
        const auto object = walker(20, 20, true);
        object->setPathMaxDeep(one.maxDeep);
        object->m_ucPathBlock = one.block;
        // An end on the starting cell means that no walk begins, and GotoPos then returns false.
        const bool walks = one.end != Cell{20, 20};
        EXPECT_EQ(object->GotoPos(one.target.x, one.target.y, one.stopShort), walks);
        // The target is corrected at once, before any frame: for row 50 and 4 cells short it is
        // already 46.
        EXPECT_EQ(object->GetGotoTargetCellY(), one.end.y);
        rest(object);
        EXPECT_EQ(cellOf(object), one.end);
        // A walk tells its start and its stop. A refused order still tells one event, so whoever
        // waits for an answer gets one.
        EXPECT_EQ(takeHeard().size(), walks ? 2u : 1u);
    }
}

TEST_F(Walking, IsReplacedExtendedStoppedAndPlaced) {
    const auto object = walker(50, 50, true);
    object->GotoPos(60, 50);
    // 600 pixels a second are 20 in one frame. The extended walk below keeps this speed.
    object->SetTempSpeed(600);
    object->GotoPos(70, 50, 0, true);
    game.frames();
    EXPECT_FLOAT_EQ(object->position().x, centerOfCell(50) + 20);
    // Without the extending flag the walk is replaced and the speed falls back to 190, so three
    // frames add 19 pixels. It goes on from between two cells: 20 pixels past the centre of cell
    // 50 lies in cell 51, the start that is told.
    object->GotoPos(80, 50);
    game.frames(3);
    EXPECT_NEAR(object->position().x, centerOfCell(50) + 20 + 19, 0.01);
    // Placing must end the walk too, or the next frames would carry the object on from its old
    // way.
    object->SetPos(90, 90);
    object->StopMove();
    game.frames(3);
    EXPECT_EQ(object->position(), centerOf({90, 90}));
    // Extending tells a new start without a stop, while replacing tells the stop first.
    EXPECT_THAT(heard, ElementsAre("start 50>60 by 0", "start 50>70 by 0", "stopped", "start 51>80 by 0", "stopped"));
}

TEST_F(Walking, TakesANewWalkInsideItsOwnEvents) {
    const auto object = walker(50, 50, true);
    int legs = 0, actions = 0;
    on<BodyInfo>([&](auto&, const BodyInfo& change) { actions += change.actionUpdate; });
    on<PathStop>([&](KMBaseObject& self, const PathStop& stop) {
        // The stop of a replaced walk has isAuto set and is passed over, and legs lets only the
        // first arrival order the second walk.
        if (!stop.isAuto && ++legs == 1) self.GotoPos(55, 70);
    });
    on<Move>([](KMBaseObject& self, auto&) {
        // The check of the target keeps this from firing again: on the way to (65, 60) the object
        // stays in row 60, but its target row is no longer 70.
        if (self.GetPosY() == 60 && self.GetGotoTargetCellY() == 70) self.GotoPos(65, 60);
    });
    object->GotoPos(55, 50);
    rest(object);
    EXPECT_EQ(cellOf(object), (Cell{65, 60}));
    // Standing for a moment between two walks would add two changes for each such break.
    EXPECT_EQ(actions, 2) << "it runs through, and stands once";
}

TEST_F(Walking, MayDestroyAnyoneInsideAnyEvent) {
    // Each round destroys one of three walkers during one of the first twelve events, 36 cases in
    // all.
    for (int event = 0; event < 12; ++event) {
        for (int victim = 0; victim < 3; ++victim) {
            // Only weak references are kept, so a destroyed walker is really gone and the check
            // after the frames can see it.
            const Weak<KMBaseObject> row[] = {walker(50, 50, true), walker(49, 50, true), walker(48, 50, true)};
            row[0]->AddFollower(row[1], 1);
            row[1]->AddFollower(row[2], 1);
            int count = 0;
            const auto strike = [&](KMBaseObject& teller, auto&) {
                EXPECT_FALSE(teller.isDestroyed());
                if (count++ == event) row[victim]->destroy();
            };
            on<StartMove>(strike), on<Move>(strike), on<PathStop>(strike), on<BodyInfo>(strike);
            row[0]->GotoPos(52, 50);
            game.frames(12);
            // The strikes hold references to locals of this round, so they must be taken off
            // before the round ends.
            on<StartMove>({}), on<Move>({}), on<PathStop>({}), on<BodyInfo>({});
            EXPECT_FALSE(row[victim]);
            // The way of two cells is done within six frames. After twelve, whoever is left must
            // stand, also a follower that has lost its leader.
            for (const KMBaseObject* left : row) EXPECT_TRUE(!left || !left->IsInMove()) << event << " " << victim;
            SceneManager::ClearMapObjectByType(-1);
        }
    }
}

TEST_F(Walking, FollowersKeepTheirDistanceOnTheTrail) {
    const auto leader = walker(20, 20), first = walker(20, 18), second = walker(20, 16), pet = walker(20, 14);
    leader->m_fSpeed = 260;
    leader->AddFollower(first.get(), 3);
    leader->AddFollowerById(second->GetOid(), 6);
    second->AddFollower(pet.get(), 2);
    // At their own 190 the followers would fall behind a leader that walks at 260.
    for (const auto& follower : {first, second, pet}) follower->m_bUseFollowTargetSpeed = true;
    int petActions = 0;
    on<BodyInfo>(
        [&](auto& object, const BodyInfo& change) { petActions += &object == pet.get() && change.actionUpdate; });

    leader->GotoPos(40, 20);
    leader->GotoPos(60, 20, 0, true);
    while (leader->IsInMove()) {
        game.frames();
        // The straight line to the leader would cross the wall, so this holds only if followers
        // walk along the leader's trail.
        ASSERT_FALSE(SceneManager::IsBlock(pet->GetPosX(), pet->GetPosY()));
        ASSERT_LT((leader->position() - first->position()).length(), 4 * kCellPixels);
    }
    rest(pet);
    EXPECT_EQ(cellOf(first), (Cell{57, 20}));
    EXPECT_EQ(cellOf(second), (Cell{54, 20}));
    // The distances add up along the chain: the pet keeps 2 cells behind second, which keeps 6
    // behind the leader, so 60 - 8 = 52.
    EXPECT_EQ(cellOf(pet), (Cell{52, 20}));
    EXPECT_EQ(petActions, 2) << "no stutter between running and standing";
}

TEST_F(Walking, AFollowerThatWasPlacedOrSentAwayRejoinsItsLeader) {
    const auto leader = walker(50, 50), placed = walker(48, 50), sent = walker(46, 50);
    leader->AddFollower(placed.get(), 2);
    leader->AddFollower(sent.get(), 4);
    leader->GotoPos(100, 50);
    game.frames(10);
    // This puts the follower beside the trail in the middle of the walk. It has to find its way
    // back to 2 cells behind the leader.
    placed->SetPos(50, 52);
    const Vec2 before = sent->position();
    sent->GotoPos(55, 52);
    EXPECT_EQ(sent->position(), before);
    rest(leader), rest(placed), rest(sent);
    EXPECT_EQ(cellOf(placed), (Cell{98, 50}));
    EXPECT_EQ(cellOf(sent), (Cell{96, 50}));
}

TEST_F(Walking, FollowersHaveOneLeaderAndFormNoCircle) {
    const auto a = walker(50, 50), b = walker(50, 50), c = walker(50, 50);
    a->AddFollower(b.get(), 2);
    a->AddFollower(c.get(), 4);
    EXPECT_EQ(a->NextFollowerOid(0), b->GetOid());
    EXPECT_EQ(a->NextFollowerOid(b->GetOid()), c->GetOid());
    // The listing starts with 0 and gives 0 after the last follower, so 0 can't be the id of a
    // follower.
    EXPECT_EQ(a->NextFollowerOid(c->GetOid()), 0);
    EXPECT_EQ(a->GetFollowOffset(c->GetOid()), 4);

    // A new leader takes the follower away from the old one, so c leaves a.
    b->AddFollower(c.get(), 1);
    // This would close the circle a, b, c, a and is refused, as c stays without followers.
    c->AddFollower(a.get(), 1);
    EXPECT_THAT(a->followers(), ElementsAre(b.get()));
    EXPECT_THAT(c->followers(), IsEmpty());
    // Destroying the middle one must untie both sides, its leader and its follower.
    b->destroy();
    EXPECT_EQ(a->GetFollowerCount(), 0);
    EXPECT_EQ(c->GetFollowerTargetOid(), 0);
}

}  // namespace
}  // namespace vuro
