/*
 * Puts a role of a chosen level into the world of a test server and offers short calls to tap,
 * open windows, send the client messages and shift time. Taps, windows and messages are followed
 * by a few frames, so a test can look at the screen right after the call.
 */
#pragma once

#include "base/Clock.h"
#include "base/Json.h"
#include "model/activities/Activities.h"
#include "server/features/activities/Calendar.h"
#include "server/features/team/Roster.h"
#include "support/OnlineGame.h"
#include "support/Peer.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/UIManager.h"

namespace vuro {

// A role in the world.
class ActivityGame : public OnlineGame {
public:
    // The level must be set before the world is entered, since the role starts with it.
    explicit ActivityGame(int level = 50, Options options = {}) : OnlineGame(std::move(options)) {
        server.options.startLevel = level;
        enterWorld();
        settle();
    }

    void settle() { frames(5); }
    void click(std::string_view widget) { tap(widget), settle(); }
    void open(std::string_view window) { UIManager::showUI(window), settle(); }
    void close(std::string_view window) { UIManager::closeUI(window), settle(); }
    void say(std::string_view fn, const Value& data) { server.player().script(fn, data), settle(); }
    void sayJson(std::string_view fn, std::string_view text) { say(fn, parseJson(text).value()); }
    // A missing widget throws, so that a test for no dot can't pass just because the widget isn't
    // shown.
    bool hasDot(std::string_view widget) const {
        const Node* found = Hands::findOnScreen(widget);
        if (!found) throw std::runtime_error("not on screen: " + std::string(widget));
        return found->child(Func::kRedCircleTag) != nullptr;
    }
    size_t sent(std::string_view fn) const { return server.receivedScripts(fn).size(); }
    server::Role& role() { return server.player().role; }

    // No frame passes meanwhile, but the link stays up.
    void suspend(double seconds) { Clock::advance(seconds), wait(1.1); }
    // Changes the time of day alone, which countdowns must not notice. The wait of just over a
    // second lets whatever ticks once a second catch up.
    void shiftWall(double seconds) {
        Clock::setWall(Clock::wall() + seconds);
        wait(1.1);
    }
    void turnDay() { shiftWall(24 * 3600); }
};

}  // namespace vuro
