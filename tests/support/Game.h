#pragma once

#include <gmock/gmock.h>

#include <functional>
#include <string>

#include "app/Hands.h"
#include "engine/Director.h"

namespace vuro {

// The whole client, off screen, with a clock that moves only when the test lets frames pass. One a process.
// A test fails when the client reports an error (an exception in a call-out, a broken layout) that it didn't expect.
class Game {
public:
    enum class Start {
        Engine,   // an empty scene, no game
        Splash,   // the first frame
        Login,    // the main entry has run
        Entered,  // the same, with the login window out of the way
    };
    struct Options {
        Start start = Start::Entered;
        bool draw = false;  // needed for shot() and pixels; costs a moment
        Size frame{1280, 720};
        std::function<void()> prepare;  // runs before the client starts: for settings
    };

    Game() : Game(Options{}) {}
    explicit Game(const Options& options);
    Game(const Game&) = delete;
    ~Game();

    Node& scene() const { return *Director::runningScene(); }

    // Each frame first lets the surroundings and background work settle, and then takes 1/30 s. None is drawn.
    void frames(int count = 1);
    void wait(double seconds);
    [[nodiscard]] bool waitUntil(const std::function<bool()>& condition, double seconds = 10);
    [[nodiscard]] bool waitFor(std::string_view widget, double seconds = 10);
    std::function<void()> surroundings;  // a server, peers

    bool sees(std::string_view widget) const { return Hands::findOnScreen(widget) != nullptr; }
    std::string textOf(std::string_view widget) const;
    bool seesText(std::string_view part) const;                             // in any visible widget
    [[nodiscard]] bool isTold(std::string_view part, double seconds = 10);  // waits, since notices queue up

    // These wait for the widget, and throw when it doesn't come.
    void tap(std::string_view widget);
    void doubleTap(std::string_view widget);
    void type(std::string_view editBox, std::string_view text);

    // As a person does, who sees first what has come under his finger; the other may be the second of a double tap.
    void touch(Vec2 point);
    void touchAtOnce(Vec2 point);
    void drag(Vec2 from, Vec2 to, int frames = 6);
    void press(Key key);

    // Draws the scene into `shots/NAME.png` of the build folder, and answers that path.
    std::string shot(std::string_view name);

    void expectErrors(int count) { expectedErrors_ += count; }

private:
    Node& await(std::string_view widget);

    std::string dataFolder_;
    int expectedErrors_;
};

}  // namespace vuro
