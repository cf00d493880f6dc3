/*
 * Times how long a widget tree takes to be built and dropped, once for forty cells parsed from
 * text in memory and once for a layout loaded by name. Both run through one loop, which starts the
 * engine off screen with drawing off, so only the building, one frame's step and the freeing are
 * timed.
 */
#include <benchmark/benchmark.h>

#include "base/Json.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"

namespace vuro {
namespace {

constexpr char kFortyCells[] = R"({"style": "window", "title": "背包", "columns": 8, "grid": [
    {"style": "cell", "repeat": 40, "name": "cell{n}", "children": [
        {"type": "image", "image": "skin/knob.png"}, {"style": "lightSmall", "text": "{n}", "at": "bottom-right"}]}]})";

// Each round includes the frame that frees the tree.
void measure(benchmark::State& state, Ref<Widget> (*build)()) {
    Director::start({.offscreen = true, .draw = false});
    for (auto _ : state) {
        benchmark::DoNotOptimize(build());
        Director::step(Director::kFrameSeconds, false);
    }
    Director::stop();
}

Ref<Widget> fortyCells() { return buildLayout(parseJson(kFortyCells).value()); }
Ref<Widget> allStyles() { return loadLayout("samples/Styles"); }

BENCHMARK_CAPTURE(measure, fortyCells, fortyCells)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(measure, allStyles, allStyles)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vuro

BENCHMARK_MAIN();
