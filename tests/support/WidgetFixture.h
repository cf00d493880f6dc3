#pragma once

#include "base/Json.h"
#include "engine/layout/Layout.h"
#include "support/Game.h"

namespace vuro {

// An empty scene and a finger that can stop half way. Each of its steps takes a frame.
class WidgetFixture : public testing::Test {
protected:
    explicit WidgetFixture(bool draw = false) : game({.start = Game::Start::Engine, .draw = draw}) {}

    Widget& show(std::string_view json) { return *game.scene().add(buildLayout(parseJson(json).value())); }

    void send(InputEvent event) {
        Director::inject(std::move(event));
        game.frames();
    }
    void down(Vec2 point) { send({.kind = InputEvent::Kind::TouchBegan, .point = point}); }
    void move(Vec2 point) { send({.kind = InputEvent::Kind::TouchMoved, .point = point}); }
    void up(Vec2 point) { send({.kind = InputEvent::Kind::TouchEnded, .point = point}); }
    void tap(Vec2 point) {
        down(point);
        up(point);
    }
    // Rests before it lets go, so that nothing is flung.
    void pull(Vec2 from, Vec2 to) {
        down(from);
        move(to);
        game.frames(10);
        up(to);
    }

    Game game;
};

}  // namespace vuro
