#include "engine/Scheduler.h"

#include <cmath>
#include <map>
#include <memory>

#include "base/Guard.h"

namespace vuro::Scheduler {

namespace {

// Sums of frame lengths fall a hair short of the period that they make up.
constexpr double kRounding = 1e-6;

using Entry = std::shared_ptr<std::function<void(double)>>;

std::map<Handle, Entry>& entries() {
    static auto* const all = new std::map<Handle, Entry>;
    return *all;
}

Handle lastHandle = 0;

}  // namespace

Handle everyFrame(std::function<void(double)> call) {
    entries().emplace(++lastHandle, std::make_shared<std::function<void(double)>>(std::move(call)));
    return lastHandle;
}

Handle every(double seconds, std::function<void()> call) {
    return everyFrame([seconds, call = std::move(call), waited = kRounding](double delta) mutable {
        waited += delta;
        if (waited < seconds) return;
        waited = seconds > 0 ? std::fmod(waited, seconds) : 0;
        call();
    });
}

void cancel(Handle handle) {
    const auto ended = entries().extract(handle);  // its captures may cancel others as they go
}

size_t entryCount() { return entries().size(); }

void update(double delta) {
    const Handle last = lastHandle;
    for (auto next = entries().begin(); next != entries().end() && next->first <= last;) {
        const auto [handle, entry] = *next;
        guarded("a scheduled call", [&entry = entry, delta] { (*entry)(delta); });
        next = entries().upper_bound(handle);
    }
}

}  // namespace vuro::Scheduler
