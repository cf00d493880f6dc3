#pragma once

#include <deque>
#include <map>
#include <random>

#include "app/monkey/Screen.h"
#include "support/OnlineGame.h"

namespace vuro::monkey {

// Plays at random, and prefers what it has seldom touched.
class Player {
public:
    static constexpr std::string_view kName = "孙悟空";

    Player(OnlineGame& game, uint64_t seed) : game_(game), random_(seed) {}

    void step();
    // By close buttons, touches beside a tip, the tutorial's marks, automatic fighting and waiting.
    [[nodiscard]] bool goHome();
    void signInAnew();
    void travelToStart();

    std::string lastSteps() const;
    int steps() const { return steps_; }
    int cuts() const { return cuts_; }

private:
    bool chance(double percent) { return std::uniform_real_distribution<>(0, 100)(random_) < percent; }
    size_t below(size_t limit) { return random_() % limit; }
    Vec2 anywhere();
    void note(const std::string& step);

    void act(const Screen& screen);
    const Target* choose(const Screen& screen);
    void use(const Target& target);
    void tap(Vec2 point, const std::string& what);
    void drag(Vec2 from, Vec2 to, int frames, const std::string& what);
    void typeSomething();
    void cutLink();
    bool setOut();
    bool visitNpc(server::Player& player);
    void takeUpStory(server::Player& player);
    void stepTowardsHome(const Screen& screen, int turn);
    server::Player* onServer();

    OnlineGame& game_;
    std::mt19937_64 random_;
    std::map<std::string, int> uses_;  // by path and label
    std::deque<std::string> trail_;
    std::vector<int> npcsToVisit_;
    int outings_ = 0;
    int steps_ = 0, cuts_ = 0;
};

}  // namespace vuro::monkey
