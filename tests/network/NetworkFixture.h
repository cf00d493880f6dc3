/*
 * Gives each network test a fresh registry, an empty log and a clock stopped at noon. A test moves
 * time by frames, each of which calls the hook, then advances the clock, then runs the scheduler,
 * so that timers see the new time.
 */
#pragma once

#include <gmock/gmock.h>

#include "base/Clock.h"
#include "base/Log.h"
#include "base/Signal.h"
#include "core/Features.h"
#include "engine/Scheduler.h"
#include "support/Noon.h"

namespace vuro {

void registerNetwork(Features&);

// The network layer without the features above it, on a clock that only frames move.
class NetworkFixture : public testing::Test {
protected:
    static constexpr double kFrame = 1.0 / 30;

    NetworkFixture() {
        stopClocksAtNoon();
        Log::setConsole(false);
        Log::clearCollected();
        Registry::instance() = Registry();
        registerNetwork(features);
    }
    ~NetworkFixture() override { Registry::instance() = Registry(); }

    virtual void beforeFrame() {}

    void frame() {
        beforeFrame();
        Clock::advance(kFrame);
        Scheduler::update(kFrame);
    }

    void run(double seconds) {
        // Starting half a frame in keeps rounding from adding or losing a frame: 0.1 s is 3
        // frames.
        for (double done = kFrame / 2; done < seconds; done += kFrame) frame();
    }

    static bool logged(std::string_view text) { return Log::collected().find(text) != std::string::npos; }

    Features features{Registry::instance()};
    std::vector<Subscription> subscriptions;
};

}  // namespace vuro
