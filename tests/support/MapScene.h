/*
 * Gives a test the tile map without the rest of the client: a Game started with the engine only,
 * the scene manager's node in its scene, and a map without walls. A test may show another field,
 * and it gathers events as words in `heard`, in the order they come, to take them out and compare.
 */
#pragma once

#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "support/Game.h"

namespace vuro {

// The tile-map scene alone, on an open field of 200 by 200 cells, with a record of the events that a test asks for.
class MapScene : public testing::Test {
protected:
    static constexpr int kSide = 200;

    explicit MapScene(bool draw = false) : game({.start = Game::Start::Engine, .draw = draw}) {
        game.scene().add(scene.shared_from_this());
        showField();
    }

    void showField(const std::function<bool(Cell)>& isWall = {}, int side = kSide) {
        MapFile map{.size = Size(side, side) * kCellPixels, .blocks = {side, side}};
        // Counts through the cells row by row: with side 200, i = 401 is cell {1, 2}. Without an
        // isWall function the loop doesn't run.
        for (int i = 0; isWall && i < side * side; ++i) {
            if (const Cell cell{i % side, i / side}; isWall(cell)) map.blocks.set(cell, BlockGrid::kWall);
        }
        scene.showMap(std::move(map), {side / 2, side / 2});
    }

    template <class Event>
    static void on(std::function<void(KMBaseObject&, const Event&)> handler, std::string name = "test") {
        KMBaseObject::registerObjectNotify<Event>(std::move(name), std::move(handler));
    }
    template <class Event>
    void note(std::string word) {
        on<Event>([this, word](KMBaseObject&, const Event&) { heard.push_back(word); }, "note");
    }
    void noteLoopsAndHits() {
        note<ObjectEvent::Attack>("hit");
        on<ObjectEvent::AnimationLoop>(
            [this](auto&, auto& loop) { heard.push_back("loop" + std::to_string(loop.loopCount)); }, "note");
    }
    std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

    // Must stay ahead of `scene`: members are made in this order, so the engine has started before
    // the scene manager is asked for.
    Game game;
    SceneManager& scene = SceneManager::getInstance();
    std::vector<std::string> heard;
};

}  // namespace vuro
