#include <benchmark/benchmark.h>

#include "config/items/ItemsConf.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "ui/cells/ItemGrid.h"

namespace vuro {
namespace {

// A window with forty different items, and the frame that frees it.
void fortyItemCells(benchmark::State& state) {
    Director::start({.offscreen = true, .draw = false});
    for (auto _ : state) {
        Ref<Widget> window = buildLayout(Value::table({{"style", "window"}, {"title", "背包"}}));
        for (const ItemRow& row : ItemsConf::data().first(40)) {
            ItemGrid* cell = window->add(ItemGrid::createMS());
            cell->setRecord({.id = row.id, .count = row.id, .bind = 1});
            cell->showTips();
        }
        window.reset();
        Director::step(Director::kFrameSeconds, false);
    }
    Director::stop();
}
BENCHMARK(fortyItemCells)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vuro

BENCHMARK_MAIN();
