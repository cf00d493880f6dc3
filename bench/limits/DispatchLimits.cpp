// The way of another player's walk from the bytes on the wire to his figure's new path in the town, log line included.
#include "Measures.h"
#include "base/Json.h"
#include "base/Log.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/Features.h"
#include "engine/Background.h"
#include "engine/world/SceneManager.h"
#include "network/Dispatch.h"
#include "network/Protocol.h"
#include "support/Game.h"
#include "world/registry/ObjectFrames.h"
#include "world/registry/ServerObjects.h"

namespace vuro {

void registerWorldObjects(Features&);

namespace {

// Above 2 to the power of 53 and odd, so a double could not hold it: the walker is found only if
// the id stays a whole number all the way through the JSON.
constexpr int64_t kWalker = 18014398509491985;
constexpr int kTown = 1001, kWalks = 100;
constexpr Cell kStart{131, 68}, kTargets[] = {{140, 72}, {122, 66}};

// Each walk starts at kStart, wherever the figure has got to. The result is the whole frame as the
// reader takes it from the wire.
std::string walkFrame(Cell to, FrameForm form) {
    const Value walk = Value::table({{"oid", kWalker}, {"x", kStart.x}, {"y", kStart.y}, {"ex", to.x}, {"ey", to.y}});
    return *packFrame(PackGameData(S2C_WALKTO, toJson(walk)), form);
}

TEST(Limits, AWalkIsDispatched) {
    const Game game({.start = Game::Start::Engine});
    Log::addSecret("0123456789abcdef0123456789abcdef");  // as after a sign-in
    // The handlers have to be registered before the starts run, and the map has to be loaded
    // before the walker is put on it.
    Features features(Registry::instance());
    registerWorldObjects(features);
    registerObjectFrames(features);
    features.runStarts();
    ASSERT_TRUE(
        SceneManager::getInstance().loadMap(MapInfoConf::getMapInfoDataById(kTown)->path(), kStart.x, kStart.y));
    ObjectMng::onAddObject({.oid = kWalker, .type = OBJECT_HUMAN, .walk = {kStart}, .body = 1, .name = "路人"});
    // Finishes loading here, so that none of it falls into the first measured walks.
    Background::settle();
    const BaseObject& walker = *ObjectMng::getObject(kWalker);

    for (const FrameForm form : {FrameForm::Plain, FrameForm::Compressed}) {
        // Packed beforehand, so only the receiving side is counted.
        const std::string frames[] = {walkFrame(kTargets[0], form), walkFrame(kTargets[1], form)};
        FrameReader reader;
        std::string body;
        int arrived = 0;
        const double cost = instructionsOf([&] {
            // The targets alternate, 140 and 122 in x, so each walk changes the path, and a
            // message that was dropped would leave the old target and lower arrived.
            for (int turn = 0; turn < kWalks; ++turn) {
                reader.feed(frames[turn % 2]);
                reader.next(body);
                // Runs at once on this thread, so the new target can be read in the next line
                // without a frame between.
                HandleGame(*GetGameData(body));
                arrived += walker.GetGotoTargetCellX() == kTargets[turn % 2].x;
            }
        });
        // Unpacking comes on top for the compressed form, hence its higher limit.
        expectBelow(form == FrameForm::Plain ? 3.6 : 4.1, cost, "for a hundred walks");
        EXPECT_EQ(arrived, kWalks);
    }
}

}  // namespace
}  // namespace vuro
