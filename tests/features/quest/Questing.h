#pragma once

#include "base/Json.h"
#include "features/entry/InWorld.h"
#include "model/tasks/StoryTaskData.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

// A role on the town square, to whom the test plays the server's task messages.
class Questing : public testing::Test {
protected:
    static constexpr int kJiangZiya = 140001;

    explicit Questing(Game::Options options = {}) : game(std::move(options)) {
        game.server.options.inhabited = true;
        game.travel({1002, {40, 16}});
        game.travel(server::kStartPlace);
        game.wait(1);
    }

    static Value json(std::string_view text) { return parseJson(text).value(); }
    void say(std::string_view fn, std::string_view data = "{}") { game.sayScript(fn, json(data)); }

    std::vector<Value> sent(std::string_view fn) {
        game.frames(2);
        return game.server.receivedScripts(fn);
    }
    bool sends(std::string_view fn, double seconds = 20) {
        return game.waitUntil([&] { return !game.server.receivedScripts(fn).empty(); }, seconds);
    }
    static bool isWalking() { return ObjectMng::getSelfObject()->IsInMove(); }

    InWorld game;
};

}  // namespace vuro
