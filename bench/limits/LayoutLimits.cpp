// What building windows may cost. Each round includes the frame that frees the tree.
#include "Measures.h"
#include "base/Json.h"
#include "config/items/ItemsConf.h"
#include "engine/layout/Layout.h"
#include "support/Game.h"
#include "ui/cells/ItemGrid.h"

namespace vuro {
namespace {

// One cell is described and repeated, with {n} as its number, which makes five rows of eight.
constexpr char kFortyCells[] = R"({"style": "window", "title": "背包", "columns": 8, "grid": [
    {"style": "cell", "repeat": 40, "name": "cell{n}", "children": [
        {"type": "image", "image": "skin/knob.png"}, {"style": "lightSmall", "text": "{n}", "at": "bottom-right"}]}]})";

// Builds the cells in code on an empty window, which owns them once they are added. The table must
// have at least 40 rows, as first(40) does not check it.
Ref<Widget> fortyItems() {
    Ref<Widget> window = buildLayout(Value::table({{"style", "window"}, {"title", "背包"}}));
    for (const ItemRow& row : ItemsConf::data().first(40)) {
        ItemGrid* cell = window->add(ItemGrid::createMS());
        // Taking the id as the count as well gives the cells different numbers.
        cell->setRecord({.id = row.id, .count = row.id, .bind = 1});
        cell->showTips();
    }
    return window;
}

TEST(Limits, WindowsAreBuilt) {
    const Game game({.start = Game::Start::Engine});
    // Runs the whole round twice and counts only the second, so reading files is left out, while
    // parsing the text of the plain cells stays in. The tree is held by nothing but the result of
    // build(), which is dropped at once.
    const auto costOf = [](const std::function<Ref<Widget>()>& build) {
        const auto round = [&] {
            build();
            Director::step(Director::kFrameSeconds, false);
        };
        round();  // reads the files
        return instructionsOf(round);
    };
    expectBelow(5.2, costOf([] { return buildLayout(parseJson(kFortyCells).value()); }), "to build forty plain cells");
    expectBelow(2.3, costOf(fortyItems), "to build forty items");
    expectBelow(5.6, costOf([] { return loadLayout("samples/Styles"); }), "to build a widget of every style");
}

}  // namespace
}  // namespace vuro
