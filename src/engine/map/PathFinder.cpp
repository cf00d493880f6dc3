/*
 * Finds ways on a grid of blocked cells. findPath moves a blocked start and target to free cells,
 * and for each goal from goalsNear asks wayTo for a way; the shortest wins. wayTo tries the
 * straight line first and else runs a Search, whose cells become pixel corners that straightened
 * thins out. A Search and its containers live within one call, and it reads the grid through a
 * reference, so the grid has to stay unchanged meanwhile.
 */
#include "engine/map/PathFinder.h"

#include <limits>
#include <queue>
#include <unordered_map>
#include <utility>

#include "engine/map/BlockLines.h"

namespace vuro {

namespace {

int sign(int number) { return (number > 0) - (number < 0); }

// In cells, by straight and diagonal steps.
float stepDistance(Cell a, Cell b) {
    const int x = std::abs(a.x - b.x), y = std::abs(a.y - b.y);
    // From (0, 0) to (5, 3) that is 5 + 0.41 * 3, about 6.24. Blocks only make a way longer, so
    // this never overestimates, which run relies on.
    return static_cast<float>(std::max(x, y)) + (std::numbers::sqrt2_v<float> - 1) * static_cast<float>(std::min(x, y));
}

// A* over jump points: it runs along rows, columns and diagonals, and queues only the cells where a shortest way may
// turn, which are those just past the corner of a block.
class Search {
public:
    Search(const BlockGrid& grid, Cell goal, PathRules rules)
        : grid_(grid),
          goal_(goal),
          mask_(rules.mask),
          limit_(rules.maxDeep > 0 ? static_cast<float>(rules.maxDeep) : std::numeric_limits<float>::infinity()),
          rows_(grid, rules.mask, BlockLines::Kind::Rows),
          columns_(grid, rules.mask, BlockLines::Kind::Columns) {}

    // The turning points from `start` to the goal, both included.
    std::vector<Cell> run(Cell start) {
        reach(start, kNone, 0);
        while (!open_.empty()) {
            const size_t index = open_.top().second;
            open_.pop();
            // reach queues a cell again when it finds a cheaper way to it, so older entries of the
            // same cell turn up here and are skipped.
            if (std::exchange(visits_[index].done, true)) continue;
            if (visits_[index].cell == goal_) return wayTo(index);
            expand(index);
        }
        return {};
    }

private:
    static constexpr size_t kNone = std::numeric_limits<size_t>::max();

    struct Visit {
        Cell cell;
        size_t from;
        float cost;
        bool done = false;
    };
    using Candidate = std::pair<float, size_t>;

    bool isFree(int x, int y) const { return !grid_.isBlocked({x, y}, mask_); }

    // Whether, going straight, the side (sideX, sideY) has just opened.
    bool opensAside(Cell at, int dx, int dy, int sideX, int sideY) const {
        // Going right, with the upper side: (x - 1, y + 1) is blocked and (x, y + 1) is free. The
        // turn comes only past the corner, since no step may cut it.
        return !isFree(at.x + sideX - dx, at.y + sideY - dy) && isFree(at.x + sideX, at.y + sideY);
    }

    std::optional<Cell> jumpStraight(Cell at, int dx, int dy) {
        const Cell stop =
            dx ? Cell{rows_.nextStop(at.y, at.x, dx), at.y} : Cell{at.x, columns_.nextStop(at.x, at.y, dy)};
        const auto isAhead = [&](Cell cell, Cell of) { return sign(cell.x - of.x) == dx && sign(cell.y - of.y) == dy; };
        // The goal has to stop a run that would pass it. A goal exactly at the stop is returned by
        // the next line.
        if (isAhead(goal_, at) && isAhead(stop, goal_)) return goal_;
        return isFree(stop.x, stop.y) ? std::optional(stop) : std::nullopt;
    }

    std::optional<Cell> jumpDiagonally(Cell at, int dx, int dy) {
        // Both cells beside the diagonal step must be free too, or it would cut a corner.
        while (isFree(at.x + dx, at.y) && isFree(at.x, at.y + dy) && isFree(at.x + dx, at.y + dy)) {
            at = {at.x + dx, at.y + dy};
            if (at == goal_ || jumpStraight(at, dx, 0) || jumpStraight(at, 0, dy)) return at;
        }
        return std::nullopt;
    }

    void expand(size_t index) {
        // A copy, because reach may grow visits_ and move its elements.
        const Visit visit = visits_[index];
        const auto go = [&](int dx, int dy) {
            const auto next = dx && dy ? jumpDiagonally(visit.cell, dx, dy) : jumpStraight(visit.cell, dx, dy);
            if (next) reach(*next, index, visit.cost + stepDistance(visit.cell, *next));
        };
        if (visit.from == kNone) {
            for (const Cell way : {Cell{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}}) {
                go(way.x, way.y);
            }
            return;
        }
        const Cell before = visits_[visit.from].cell;
        // Jumps run straight, so the sign of the offset is the direction of arrival, even over
        // many cells.
        const int dx = sign(visit.cell.x - before.x), dy = sign(visit.cell.y - before.y);
        go(dx, dy);
        if (dx && dy) {
            go(dx, 0);
            go(0, dy);
            return;
        }
        // The two sides across the direction: going right gives up and down. A side that hasn't
        // just opened needs no turn here, as another way just as short reaches it.
        for (const Cell side : {Cell{dy, dx}, {-dy, -dx}}) {
            if (!opensAside(visit.cell, dx, dy, side.x, side.y)) continue;
            go(side.x, side.y);
            go(dx + side.x, dy + side.y);
        }
    }

    void reach(Cell cell, size_t from, float cost) {
        const float estimate = cost + stepDistance(cell, goal_);
        // Drops the cell when even the shortest rest would exceed maxDeep.
        if (estimate > limit_) return;
        // A new cell gets 0 here, which is why indexes are stored plus 1.
        uint32_t& number = visitOfCell_[cell.y * grid_.width() + cell.x];
        if (number == 0) {
            visits_.push_back({cell, from, cost});
            number = static_cast<uint32_t>(visits_.size());
        } else if (Visit& known = visits_[number - 1]; !known.done && cost < known.cost) {
            known = {cell, from, cost};
        } else {
            return;
        }
        open_.emplace(estimate, number - 1);
    }

    std::vector<Cell> wayTo(size_t index) const {
        std::vector<Cell> cells;
        for (; index != kNone; index = visits_[index].from) cells.push_back(visits_[index].cell);
        std::ranges::reverse(cells);
        return cells;
    }

    const BlockGrid& grid_;
    Cell goal_;
    uint8_t mask_;
    float limit_;
    BlockLines rows_, columns_;
    std::unordered_map<int, uint32_t> visitOfCell_;  // index + 1
    std::vector<Visit> visits_;
    std::priority_queue<Candidate, std::vector<Candidate>, std::greater<>> open_;
};

// Drops every corner that can be seen past.
Path straightened(const BlockGrid& grid, Vec2 from, const Path& corners, uint8_t mask) {
    Path path;
    for (size_t i = 0; i < corners.size(); ++i) {
        if (corners[i] == from) continue;
        // Looks from the last kept corner to the one after this. The last corner has none after it
        // and stays, so the way keeps its end.
        if (i + 1 < corners.size() && grid.isLineFree(from, corners[i + 1], mask)) continue;
        path.push_back(from = corners[i]);
    }
    return path;
}

// What a blocked target may mean: of each bank that is hardly farther from it than the nearest, the nearest cell.
std::vector<Cell> goalsNear(const BlockGrid& grid, Cell target, Cell towards, uint8_t mask) {
    constexpr int kHardlyFarther = 4;  // cells, as wide as a finger
    const auto nearest = grid.nearestFree(target, towards, mask);
    if (!nearest || *nearest == target) return nearest ? std::vector{*nearest} : std::vector<Cell>();
    const auto distance = [](Cell offset) { return std::hypot(float(offset.x), float(offset.y)); };
    // With the nearest cell 3 across and 2 up, 3.6 is cut to 3 and the reach is 7: a window of 15
    // by 15 cells.
    const int reach = static_cast<int>(distance({nearest->x - target.x, nearest->y - target.y})) + kHardlyFarther;
    const Cell corner{target.x - reach, target.y - reach};
    BlockGrid rest(2 * reach + 1, 2 * reach + 1);
    for (int y = -reach; y <= reach; ++y) {
        for (int x = -reach; x <= reach; ++x) {
            const bool isFree = distance({x, y}) <= float(reach) && !grid.isBlocked({target.x + x, target.y + y}, mask);
            if (!isFree) rest.set({reach + x, reach + y}, BlockGrid::kWall);
        }
    }
    std::vector<Cell> goals;
    const Cell ahead{towards.x - corner.x, towards.y - corner.y};
    // Each round takes the nearest cell left and then blocks its whole bank in `rest`, so the next
    // round finds another bank, or none.
    while (const auto next = rest.nearestFree({reach, reach}, ahead, BlockGrid::kAnyBlock, reach)) {
        goals.push_back({corner.x + next->x, corner.y + next->y});
        for (std::vector<Cell> bank{*next}; !bank.empty();) {
            const auto [x, y] = bank.back();
            bank.pop_back();
            if (rest.isBlocked({x, y})) continue;
            rest.set({x, y}, BlockGrid::kWall);
            bank.insert(bank.end(), {{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}});
        }
    }
    return goals;
}

Path wayTo(const BlockGrid& grid, Vec2 from, Cell start, Vec2 to, PathRules rules) {
    // Under a limit the search has to judge the length, so the shortcut is left out.
    if (rules.maxDeep <= 0 && grid.isLineFree(from, to, rules.mask)) return {to};
    Path corners;
    for (const Cell cell : Search(grid, cellAt(to), rules).run(start)) corners.push_back(centerOf(cell));
    if (corners.empty()) return {};
    if (corners.back() != to) corners.push_back(to);
    return straightened(grid, from, corners, rules.mask);
}

}  // namespace

Path findPath(const BlockGrid& grid, Vec2 from, Vec2 to, PathRules rules) {
    if (from == to || !std::isfinite(to.x + to.y)) return {};
    if (rules.mask == 0) return {to};
    const auto start = grid.nearestFree(cellAt(from), cellAt(to), rules.mask);
    if (!start) return {};
    Path shortest;
    for (const Cell goal : goalsNear(grid, cellAt(to), cellAt(from), rules.mask)) {
        // The exact target counts only if its own cell is free.
        const Vec2 end = goal == cellAt(to) ? to : centerOf(goal);
        if (from == end) return {};
        Path way = wayTo(grid, from, *start, end, rules);
        // Goals come nearest first, so between equal ways the one ending nearer to the target
        // stays.
        if (!way.empty() && (shortest.empty() || pathLength(from, way) < pathLength(from, shortest)))
            shortest = std::move(way);
    }
    return shortest;
}

float pathLength(Vec2 from, std::span<const Vec2> path) {
    float length = 0;
    for (const Vec2 corner : path) length += (corner - std::exchange(from, corner)).length();
    return length;
}

void shortenPath(Vec2 from, Path& path, float pixels) {
    while (pixels > 0 && !path.empty()) {
        // With `from` at (0, 0), corners (10, 0) and (10, 5) and 8 pixels, the last stretch of 5
        // goes, and the remaining 3 move the end to (7, 0). A path no longer than `pixels` becomes
        // empty.
        const Vec2 back = (path.size() > 1 ? path[path.size() - 2] : from) - path.back();
        const float length = back.length();
        if (length > pixels) {
            path.back() += back * (pixels / length);
            return;
        }
        path.pop_back();
        pixels -= length;
    }
}

}  // namespace vuro
