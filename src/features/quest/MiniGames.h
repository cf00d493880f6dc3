#pragma once

#include "features/quest/ChoicePage.h"

namespace vuro {

// A game of one move. Its end step runs once: with 1 for a win, 0 for a loss, and nothing when the player leaves.
class MiniGame : public ChoicePage {
public:
    using Done = std::function<void(std::optional<int> result)>;

    void showUIByData(Done done);
    void showByNpcId(int npcId, Done done);

protected:
    explicit MiniGame(std::string className);

    std::string_view opponent() const;
    void end(bool won, std::string_view verdict);

private:
    void BeforeClose() override;
    void leaveWith(std::optional<int> result);

    int npcId_ = 0;
    Done done_;
};

class TaskPuzzleUI final : public MiniGame, public Single<TaskPuzzleUI> {
public:
    TaskPuzzleUI() : MiniGame("TaskPuzzleUI") {}

private:
    void AfterCreate() override;

    int riddle_ = 0;  // the last one; it isn't asked twice running
};

class TaskMoraUI final : public MiniGame, public Single<TaskMoraUI> {
public:
    TaskMoraUI() : MiniGame("TaskMoraUI") {}

private:
    void AfterCreate() override;
    void play(int hand);
};

class TaskDiceUI final : public MiniGame, public Single<TaskDiceUI> {
public:
    TaskDiceUI() : MiniGame("TaskDiceUI") {}

private:
    void AfterCreate() override;
    void bet(bool high);
};

}  // namespace vuro
