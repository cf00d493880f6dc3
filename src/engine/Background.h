#pragma once

#include <functional>
#include <memory>

// Work that must not hold up a frame. A completion always comes on the main thread, in a later step of the frame
// loop, and exactly once.
namespace vuro::Background {

// `work` runs on a worker and may touch nothing that the main thread uses; `done` follows even when it threw.
// Workers are few: what waits on the network for long takes a thread of its own and a `Pending`.
void run(std::function<void()> work, std::function<void()> done);

// The same with a result, which is default-made when the work threw.
template <class Work, class Done>
void load(Work work, Done done) {
    auto result = std::make_shared<decltype(work())>();
    run([result, work = std::move(work)]() mutable { *result = work(); },
        [result, done = std::move(done)]() mutable { done(std::move(*result)); });
}

// From any thread: runs on the main thread in the next step.
void post(std::function<void()> call);

// Counts as unfinished work for as long as it lives, so that settle() waits for it.
class Pending {
public:
    Pending();
    Pending(const Pending&) = delete;
    Pending& operator=(const Pending&) = delete;
    ~Pending();
};

// The frame loop's step: runs the completions that have come in.
void runCompletions();

// Blocks until no work is unfinished, or for `seconds` at most. Completions are left to the next step.
bool settle(double seconds = 10);

// Blocks until the workers have nothing left to do. Before the program ends: they use statics that it then destroys.
void waitForWorkers();

}  // namespace vuro::Background
