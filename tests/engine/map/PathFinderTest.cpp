/*
 * Compares findPath() with a plain step-by-step search on random grids, and then checks where a
 * path ends when its target is blocked. The slow search in distancesFrom() gives the cells that
 * can be reached and an upper bound for the length of a way to each. A fixed seed makes the grids
 * the same in every run.
 */
#include "engine/map/PathFinder.h"

#include <map>
#include <queue>

#include "base/Random.h"

namespace vuro {
namespace {

// In pixels, from `start` to each cell that can be reached, found step by step.
std::map<std::pair<int, int>, float> distancesFrom(const BlockGrid& grid, Cell start) {
    std::map<std::pair<int, int>, float> distances;
    // The queue hands out its greatest entry first, so costs are stored negated to get the
    // cheapest cell.
    std::priority_queue<std::tuple<float, int, int>> open;
    for (open.emplace(0.f, start.x, start.y); !open.empty();) {
        const auto [minusCost, x, y] = open.top();
        open.pop();
        // A cell may be queued several times; the first time it is taken out is the cheapest, and
        // later entries are dropped.
        if (!distances.emplace(std::pair(x, y), -minusCost).second) continue;
        for (const Cell way : {Cell{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}}) {
            const Cell next{x + way.x, y + way.y};
            // A diagonal step needs both cells beside it free, so no corner is cut. There is no
            // check of the bounds: the search relies on cells outside the grid counting as
            // blocked.
            if (grid.isBlocked(next) || grid.isBlocked({next.x, y}) || grid.isBlocked({x, next.y})) continue;
            if (!distances.contains({next.x, next.y}))
                open.emplace(minusCost - Vec2(way.x, way.y).length() * kCellPixels, next.x, next.y);
        }
    }
    return distances;
}

// The sides lie around multiples of 64, where the search passes from one word of bits to the next.
TEST(PathFinder, FindsAShortestWayWheneverThereIsOne) {
    Random::seed(1);
    const struct {
        int width, height, percentBlocked;
    } cases[] = {{64, 20, 30}, {20, 64, 30}, {130, 9, 15}, {9, 130, 15}, {128, 65, 3}, {63, 129, 38}};
    for (const auto& [width, height, percentBlocked] : cases) {
        BlockGrid grid(width, height);
        const auto anyCell = [&] {
            return Cell{Random::between(0, grid.width() - 1), Random::between(0, grid.height() - 1)};
        };
        // The same cell may be drawn twice, so the share of walls is at most the given percentage:
        // for 64 by 20 at 30, 384 draws among 1280 cells.
        for (int i = 0; i < width * height * percentBlocked / 100; ++i) grid.set(anyCell(), BlockGrid::kWall);

        for (const Cell corner : {Cell{0, 0}, {width - 1, height - 1}}) {
            const Cell start = grid.nearestFree(corner, corner).value();
            const auto distances = distancesFrom(grid, start);
            for (int trip = 0; trip < 40; ++trip) {
                const Cell goal = anyCell();
                if (grid.isBlocked(goal) || goal == start) continue;
                SCOPED_TRACE(testing::Message() << width << "x" << height << " to " << goal.x << "," << goal.y);
                Vec2 at = centerOf(start);
                const Path path = findPath(grid, at, centerOf(goal));
                // An empty path must mean exactly that the slow search did not get there either.
                ASSERT_EQ(!path.empty(), distances.contains({goal.x, goal.y}));
                if (path.empty()) continue;
                // A path may run at any angle and so be shorter than one made of steps in eight
                // directions; it must not be longer, apart from rounding. This has to come before
                // the loop, which moves "at" along the path.
                EXPECT_LE(pathLength(at, path), distances.at({goal.x, goal.y}) + 0.1f);
                // The exchange returns the previous point and stores the next, so each leg is
                // checked in turn and "at" finally holds the end of the path.
                for (const Vec2 next : path) EXPECT_TRUE(grid.isLineFree(std::exchange(at, next), next));
                EXPECT_EQ(at, centerOf(goal));
            }
        }
    }
}

TEST(PathFinder, ATargetInARiverMeansTheOwnBankUnlessTheOtherIsClearlyNearer) {
    BlockGrid grid(200, 60);  // the river's only bridge lies far away
    for (int x = 0; x < 190; ++x) {
        for (int y = 20; y < 30; ++y) grid.set({x, y}, BlockGrid::kWall);
    }
    const Vec2 below = centerOf({20, 10});
    // The river fills rows 20 to 29. From row 26 the far bank is 4 rows away and the own bank 7,
    // yet the own one is taken; from row 28 it is 2 against 9, and the path goes over.
    for (const auto& [target, end] : {std::pair(22, 19), {26, 19}, {28, 30}})
        EXPECT_EQ(cellAt(findPath(grid, below, centerOf({20, target})).back()), (Cell{20, end})) << target;
    // The own bank is where he already stands, so there is nothing to walk and the path is empty.
    EXPECT_TRUE(findPath(grid, centerOf({20, 19}), centerOf({20, 25})).empty()) << "he is there";
}

}  // namespace
}  // namespace vuro
