// The way of another player's walk from the bytes on the wire to his figure's new path in the town, log line
// included. Limit: 20 µs.

#include <benchmark/benchmark.h>

#include "base/Json.h"
#include "base/Log.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/Features.h"
#include "engine/Background.h"
#include "engine/Director.h"
#include "engine/world/SceneManager.h"
#include "network/Dispatch.h"
#include "world/object/register.h"
#include "world/registry/ObjectFrames.h"
#include "world/registry/ServerObjects.h"

namespace vuro {
namespace {

constexpr int64_t kWalker = 18014398509491985;
constexpr int kTown = 1001;
constexpr Cell kStart{131, 68}, kTargets[] = {{140, 72}, {122, 66}};

std::string walkFrame(Cell to, FrameForm form) {
    const Value walk = Value::table({{"oid", kWalker}, {"x", kStart.x}, {"y", kStart.y}, {"ex", to.x}, {"ey", to.y}});
    return *packFrame(PackGameData(S2C_WALKTO, toJson(walk)), form);
}

void dispatchWalk(benchmark::State& state, FrameForm form) {
    const std::string frames[] = {walkFrame(kTargets[0], form), walkFrame(kTargets[1], form)};
    const BaseObject& walker = *ObjectMng::getObject(kWalker);
    FrameReader reader;
    std::string body;
    size_t turn = 0;
    for (auto _ : state) {
        turn = 1 - turn;
        reader.feed(frames[turn]);
        reader.next(body);
        HandleGame(*GetGameData(body));
        if (walker.GetGotoTargetCellX() != kTargets[turn].x) return state.SkipWithError("the figure missed a walk");
    }
}

BENCHMARK_CAPTURE(dispatchWalk, plain, FrameForm::Plain)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(dispatchWalk, compressed, FrameForm::Compressed)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace vuro

int main(int count, char** words) {
    using namespace vuro;
    Log::setConsole(false);
    Log::addSecret("0123456789abcdef0123456789abcdef");  // as after a sign-in
    Director::start({.offscreen = true, .draw = false});
    Features features(Registry::instance());
    registerWorldObjects(features);
    registerObjectFrames(features);
    features.runStarts();
    if (!SceneManager::getInstance().loadMap(MapInfoConf::getMapInfoDataById(kTown)->path(), kStart.x, kStart.y))
        return 1;
    ObjectMng::onAddObject({.oid = kWalker, .type = OBJECT_HUMAN, .walk = {kStart}, .body = 1, .name = "路人"});
    Background::settle();
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
    Director::stop();
}
