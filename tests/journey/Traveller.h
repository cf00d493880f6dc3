#pragma once

#include <set>

#include "support/OnlineGame.h"

namespace vuro {

// A player who follows the story by what he sees: he taps the task, reads the talks, does what the finger shows, and
// lets fights run by themselves. A call by name that misses fails the test.
class Traveller {
public:
    explicit Traveller(Game::Options options = {});

    void enterAsNewRole(int job = 1);
    // With what the story has given so far, and without the task's cut-scene.
    void enterAtTask(int taskId, int job = 1);

    // These throw, with what is on the screen, when no task has moved for too long.
    void playUntil(const std::function<bool()>& done);
    void playUntilTask(int taskId);  // of the story; 0: to its end

    void cutLink();
    void quitAndReturn();

    server::Role& role() { return game.server.player().role; }
    int storyTask();

    OnlineGame game;
    bool watchesStories = false;  // or skips them
    std::function<void()> look;   // before each turn

private:
    void takeTurn();
    bool tapIfSeen(std::string_view widget);
    bool followFinger();
    bool answerWindow();
    void tapTask();
    void checkLog();

    int idleTurns_ = 0;
};

}  // namespace vuro
