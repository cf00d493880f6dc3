/*
 * Sends a running client from map to map and checks what it shows, keeps and reports during the
 * load and after it. A switch starts from a real transfer on the server, from a hand-made
 * S2C_NEWMAP record or from a direct call of switchToMap. The results are read from the state that
 * MapManager, ObjectManager and SceneManager share, and from the messages the server received. The
 * last test needs no game: it writes the map record itself and checks how the map is classed.
 */
#include "engine/render/TextureCache.h"
#include "engine/world/SceneManager.h"
#include "features/entry/InWorld.h"
#include "network/Protocol.h"
#include "network/TGameSocket.h"
#include "ui/scene/GameScene.h"
#include "world/click/GuidedWalk.h"
#include "world/looks/ObjectDecorations.h"
#include "world/map/Doors.h"
#include "world/map/MapClass.h"
#include "world/map/MapInfo.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using namespace testing;

constexpr server::Place kMountain{1002, {40, 16}};
constexpr char kLoadFailed[] = "地图加载失败";

// Builds the record that sends the own role to cell (40, 16) of a map. The fixed fields are set
// after those of more and win over them, so a test that wants another value for one must call set
// on the result.
Value entryTo(InWorld& game, int mapId, std::string_view more = "{}") {
    return json(more).set("1", game.oid()).set("2", 40).set("3", 16).set("4", mapId).set("6", 1);
}

// Counts the node itself and everything below it: a node with two childless children gives 3.
size_t countNodes(const Node& node) {
    size_t count = 1;
    for (const Node* child : node.children()) count += countNodes(*child);
    return count;
}

const Node* cover() { return sceneLayer(Layer::MapMgrLayer).child(MapManager::mSwitchMapMaskTag); }

TEST(MapSwitch, TheOldMapCoversTheLoadWhileTheServersFramesWait) {
    InWorld game({.draw = true});
    game.takeStages();
    const int generation = MapManager::loadMapValue;
    // The weak pointer doesn't keep the texture alive. That it hasn't expired on the next line
    // shows that something else holds it, and that it has expired after the switch shows that it
    // was let go.
    const std::weak_ptr<Texture> unused = TextureCache::load("newui/base/progressBar.png");
    ASSERT_FALSE(unused.expired());

    game.server.world.transfer(game.server.player(), kMountain);
    // Sent right behind the transfer, so the coins arrive while the map loads. They must wait: the
    // money stays 10,000 during the load and is 77 once it is over.
    game.server.player().send(S2C_COINS, json(R"({"2": 77})"));
    ASSERT_TRUE(game.waitUntil([] { return MapManager::mLoadingMap; }));
    EXPECT_EQ(ObjectManager::myMoney(), 10'000);
    EXPECT_FALSE(MapManager::mMapValid || ObjectMng::playerTouchMove);
    EXPECT_NE(cover(), nullptr);
    EXPECT_EQ(MapInfo::m_Curr.id, 1001);
    // Setting the type of the own object in the middle of a load must not bind the view to it. The
    // bound id is 0 here and becomes the own id only when the new map stands.
    ObjectManager::getSelfObject()->setObjectServerType(OBJECT_ACTOR);
    EXPECT_EQ(SceneManager::GetBindViewObjectId(), 0);
    game.shot("entry/switch-covered");

    game.wait(0.7);
    game.shot("entry/switch-fading");
    EXPECT_EQ(ObjectManager::myMoney(), 77);
    EXPECT_TRUE(MapManager::mMapValid && ObjectMng::playerTouchMove);
    // One switch raises the number by two.
    EXPECT_EQ(MapManager::loadMapValue, generation + 2);
    EXPECT_EQ(std::tuple(MapInfo::m_Curr.id, MapManager::mPrevMapIndex), std::tuple(1002, 1001));
    EXPECT_EQ(ObjectManager::getSelfObject()->getPos(), Cell(40, 16));
    EXPECT_EQ(SceneManager::GetBindViewObjectId(), game.oid());
    EXPECT_EQ(game.textOf("txtMapName"), "昆仑山");
    // The server is told once that the map has changed. The stage reports belong to entering the
    // world, so a mere switch sends none.
    EXPECT_THAT(game.server.received(C2S_CHANGEMAP_OK), SizeIs(1));
    EXPECT_THAT(game.takeStages(), IsEmpty());
    EXPECT_TRUE(unused.expired());

    // The cover outlives the load, because it fades. It may still be there when the map is already
    // valid, and is gone 1.2 seconds later.
    game.wait(1.2);
    EXPECT_EQ(cover(), nullptr);
}

TEST(MapSwitch, OfTwoSwitchesInOneFrameOnlyTheLastIsLoaded) {
    InWorld game;
    int staged = 0;
    MapManager::g_StageChangeMap_CallBack = [&] { ++staged; };
    // No frame runs between the two calls, so the second replaces the first before anything is
    // loaded. The inn is shown and only one change is reported.
    MapManager::switchToMap(1002);
    MapManager::switchToMap(1101);
    game.wait(1);
    EXPECT_EQ(game.textOf("txtMapName"), "悦来客栈");
    EXPECT_THAT(game.server.received(C2S_CHANGEMAP_OK), SizeIs(1));
    game.travel(kMountain);
    // The count is still 1 after a second switch: the callback serves one change and is then
    // dropped.
    EXPECT_EQ(staged, 1);
}

TEST(MapSwitch, RoundTripsLeaveNothingBehind) {
    InWorld game;
    const auto nodesAfterRoundTrip = [&] {
        game.travel(kMountain);
        game.travel({1101, {25, 20}});
        // The covers of both switches need time to fade. Counted earlier, they would be taken for
        // nodes left behind.
        game.wait(3);
        return countNodes(sceneLayer(Layer::MapMgrLayer));
    };
    // The state after a first round trip is the measure, not the state before it. The walk back to
    // the start place lets the second trip begin where the first did.
    const size_t nodes = nodesAfterRoundTrip();
    game.travel(server::kStartPlace);
    EXPECT_EQ(nodesAfterRoundTrip(), nodes);
}

TEST(MapSwitch, MembersArriveOnTheirCellsInThePlayersColour) {
    InWorld game;
    BaseObject* const member = ObjectMng::createObject(1000003, 55);
    ObjectManager::getSelfObject()->decorations().setNameColor(1);
    ObjectManager::getSelfObject()->GotoPos(140, 70);
    // The list mixes a known object (55), an unknown one (56), a bare number and the player
    // himself. Only 55 is moved to its cell. The player's own entry with (9, 9) is passed over,
    // and he stands on the (40, 16) of the record.
    Value members = json(R"([{"1": 55, "2": 42, "3": 18}, {"1": 56, "2": 1, "3": 1}, 7])");
    members.append(Value::table({{"1", game.oid()}, {"2", 9}, {"3", 9}}));
    game.say(S2C_NEWMAP, entryTo(game, 1002, R"({"7": "秘境"})").set("10", members));
    game.wait(1);

    EXPECT_EQ(std::tuple(member->getPos(), member->decorations().nameNc), std::tuple(Cell(42, 18), 1));
    EXPECT_EQ(ObjectManager::getSelfObject()->getPos(), Cell(40, 16));
    EXPECT_EQ(ObjectManager::getSelfObject()->GetActionId(), EAction_IDLE);
    EXPECT_FALSE(member->hasBitAttr(1) || member->hasBitAttr(2));
    EXPECT_EQ(game.textOf("txtMapName"), "秘境");
}

TEST(MapSwitch, AMazeIsLoadedOnTheFileOfItsGround) {
    InWorld game;
    // Map 7777 has no file of its own here: "35" names the ground, 1002, and "31" and "32" give
    // the size in cells. At 16 pixels a cell, 100 by 80 becomes 1600 by 1280.
    game.say(S2C_NEWMAP, entryTo(game, 7777, R"({"30": 1, "31": 100, "32": 80, "35": 1002})"));
    game.wait(1);
    EXPECT_EQ(std::tuple(MapManager::mapInfo->id, MapManager::mMapId, MapManager::mgLoading),
              std::tuple(7777, 1002, false));
    EXPECT_EQ(std::tuple(SceneManager::GetMapWidth(), SceneManager::GetMapHeight()), std::tuple(1600, 1280));
    EXPECT_THAT(MapManager::teleportersArr, Each(Field(&MapManager::Teleporter::teleportMapId, 0)));
}

TEST(MapSwitch, AMapThatCannotBeShownIsToldOfAndNotReported) {
    InWorld game;
    // One record has its "6" emptied, the other names an unknown map and a foreign object id.
    // Together they give a single notice, and the map, the own id and the movement stay as they
    // were.
    game.say(S2C_NEWMAP, entryTo(game, 1002).set("6", {}));
    game.say(S2C_NEWMAP, entryTo(game, 4242).set("1", 99));
    game.wait(1);
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr(kLoadFailed)));
    EXPECT_EQ(std::tuple(MapManager::mapInfo->id, ObjectManager::getMyOid()), std::tuple(1001, game.oid()));
    EXPECT_TRUE(MapManager::mMapValid && ObjectMng::playerTouchMove);

    game.wait(5);
    // Now the record is good but the file can't be found, so the load fails after it has begun.
    // One logged error is expected and has to be announced beforehand.
    MapManager::localMapPath = "map/none.map";
    game.expectErrors(1);
    game.say(S2C_NEWMAP, entryTo(game, 1002));
    game.wait(1);
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr(kLoadFailed)));
    // A failed load must release the socket too, or the frames behind it would go on waiting.
    EXPECT_FALSE(TGameSocket::getInstance().lockRecvData || MapManager::mLoadingMap);
    EXPECT_THAT(game.server.received(C2S_CHANGEMAP_OK), IsEmpty());
}

TEST(MapSwitch, AGuidedWalkArrivesASecondAfterTheLoad) {
    InWorld game;
    std::optional<TaskResult> result;
    StoryTaskData::setTaskCallback([&](TaskResult how) { result = how; }, kMountain.mapId);
    game.travel(kMountain);
    // The map is already valid here, but the walk isn't finished yet. Its result comes only after
    // a further wait.
    EXPECT_EQ(result, std::nullopt);
    game.wait(1.2);
    EXPECT_EQ(result, TaskResult::Arrived);
}

TEST(MapClass, FollowsThePlayTypeAndTheInstanceFlag) {
    // Without a map record the map counts as normal, yet the question for type 0 is answered with
    // -1.
    EXPECT_EQ(checkTaskMapType(0), -1);
    EXPECT_TRUE(checkIsNormalMap());
    // The flag alone doesn't decide: type 1 ignores it, type 2 becomes an instance with it, and
    // types 31 and 1001 are instances even without it.
    constexpr int kBoth = kSpecialMapBit | kInstanceMapBit;
    const struct {
        std::optional<int> type;
        int flag, bits;
    } kCases[] = {{{}, 1, 0},     {1, 1, 0},        {2, 0, kSpecialMapBit},   {2, 1, kBoth},
                  {31, 0, kBoth}, {1001, 0, kBoth}, {1002, 0, kSpecialMapBit}};
    for (const auto& [type, flag, bits] : kCases) {
        MapManager::mapInfo = EnterMapRecord{.typeinfo = type, .fuBenType = flag};
        // Called without an argument, it answers with the bits. Called with a wanted value, it
        // answers with that value on a match and with -1 otherwise: type 2 without the flag gives
        // -1 for both questions below.
        EXPECT_EQ(checkTaskMapType(), bits);
        EXPECT_EQ(checkTaskMapType(0), bits == 0 ? 0 : -1);
        EXPECT_EQ(checkTaskMapType(kInstanceMapBit), bits == kBoth ? kInstanceMapBit : -1);
    }
}

}  // namespace
}  // namespace vuro
