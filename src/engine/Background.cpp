#include "engine/Background.h"

#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "base/Guard.h"

namespace vuro::Background {

namespace {

constexpr size_t kWorkers = 2;

struct Job {
    std::function<void()> work, done;
};

struct State {
    std::mutex lock;
    std::condition_variable changed;
    std::deque<Job> jobs;
    std::vector<std::function<void()>> completions;
    std::vector<std::thread> workers;
    int unfinishedJobs = 0, pending = 0;
    bool stopping = false;
};

// Never destroyed: a thread that still waits on the network at exit may post to it.
State& state() {
    static State* const instance = new State;
    return *instance;
}

void serve() {
    State& shared = state();
    std::unique_lock locked(shared.lock);
    while (true) {
        shared.changed.wait(locked, [&] { return shared.stopping || !shared.jobs.empty(); });
        if (shared.stopping) return;
        Job job = std::move(shared.jobs.front());
        shared.jobs.pop_front();
        locked.unlock();
        std::exception_ptr failure;
        try {
            job.work();
        } catch (...) {
            failure = std::current_exception();
        }
        locked.lock();
        // The whole job goes back, so that what it captured is released on the main thread.
        shared.completions.emplace_back([job = std::move(job), failure = std::move(failure)] {
            if (failure) guarded("background work", [&] { std::rethrow_exception(failure); });
            if (job.done) job.done();
        });
        --shared.unfinishedJobs;
        shared.changed.notify_all();
    }
}

void stopWorkers() {
    {
        const std::scoped_lock locked(state().lock);
        state().stopping = true;
    }
    state().changed.notify_all();
    for (std::thread& worker : state().workers) worker.join();
}

void addPending(int count) {
    const std::scoped_lock locked(state().lock);
    state().pending += count;
    state().changed.notify_all();
}

}  // namespace

void run(std::function<void()> work, std::function<void()> done) {
    State& shared = state();
    const std::scoped_lock locked(shared.lock);
    if (shared.workers.empty()) std::atexit(stopWorkers);
    while (shared.workers.size() < kWorkers) shared.workers.emplace_back(serve);
    shared.jobs.push_back({std::move(work), std::move(done)});
    ++shared.unfinishedJobs;
    shared.changed.notify_all();
}

void post(std::function<void()> call) {
    const std::scoped_lock locked(state().lock);
    state().completions.push_back(std::move(call));
}

Pending::Pending() { addPending(1); }

Pending::~Pending() { addPending(-1); }

void runCompletions() {
    std::unique_lock locked(state().lock);
    const auto completions = std::exchange(state().completions, {});
    locked.unlock();
    for (const auto& completion : completions) guarded("a completion", completion);
}

bool settle(double seconds) {
    std::unique_lock locked(state().lock);
    return state().changed.wait_for(locked, std::chrono::duration<double>(seconds),
                                    [] { return state().unfinishedJobs == 0 && state().pending == 0; });
}

void waitForWorkers() {
    std::unique_lock locked(state().lock);
    state().changed.wait(locked, [] { return state().unfinishedJobs == 0; });
}

}  // namespace vuro::Background
