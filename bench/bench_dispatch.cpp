// The way of another player's walk from the bytes on the wire to its handler, log line included. Limit: 20 µs.

#include <benchmark/benchmark.h>

#include "base/Log.h"
#include "core/Features.h"
#include "network/Dispatch.h"

namespace vuro {
namespace {

int64_t walked = 0;

void dispatchWalk(benchmark::State& state, FrameForm form) {
    const std::string frame =
        *packFrame(PackGameData(S2C_WALKTO, R"({"oid":18014398509491985,"x":131,"y":68,"ex":140,"ey":72})"), form);
    FrameReader reader;
    std::string body;
    walked = 0;
    for (auto _ : state) {
        reader.feed(frame);
        reader.next(body);
        HandleGame(*GetGameData(body));
    }
    if (walked != 9 * state.iterations()) state.SkipWithError("the handler missed walks");
}

BENCHMARK_CAPTURE(dispatchWalk, plain, FrameForm::Plain)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(dispatchWalk, compressed, FrameForm::Compressed)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace vuro

int main(int count, char** words) {
    using namespace vuro;
    Log::setConsole(false);
    Log::addSecret("0123456789abcdef0123456789abcdef");  // as after a sign-in
    Features(Registry::instance()).frame("sceneObjectWalkTo", [](const NetMessage& walk) {
        walked += walk.msg["ex"].toInt() - walk.msg["x"].toInt();
    });
    benchmark::Initialize(&count, words);
    benchmark::RunSpecifiedBenchmarks();
}
