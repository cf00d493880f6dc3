#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "base/Guard.h"

namespace vuro {

// Ends its subscription when it is destroyed or overwritten.
class [[nodiscard]] Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::shared_ptr<void> listener) : listener_(std::move(listener)) {}
    Subscription(Subscription&&) = default;
    Subscription& operator=(Subscription&&) = default;

    void cancel() { listener_.reset(); }

private:
    std::shared_ptr<void> listener_;
};

// How a model tells its windows, and a lower layer those above it. Listeners may subscribe, cancel or destroy the
// signal while it is raised; one that throws is reported and the others still hear it.
template <class... Arguments>
class Signal {
public:
    using Listener = std::function<void(Arguments...)>;

    Subscription subscribe(Listener listener) {
        std::erase_if(listeners_, [](const auto& entry) { return entry.expired(); });
        auto held = std::make_shared<Listener>(std::move(listener));
        listeners_.push_back(held);
        return Subscription(std::move(held));
    }

    // For as long as the signal lives.
    void connect(Listener listener) { permanent_.push_back(subscribe(std::move(listener))); }

    void operator()(Arguments... arguments) const {
        for (const auto snapshot = listeners_; const auto& entry : snapshot) {
            if (const auto listener = entry.lock()) guarded("a signal", [&] { (*listener)(arguments...); });
        }
    }

private:
    std::vector<std::weak_ptr<Listener>> listeners_;
    std::vector<Subscription> permanent_;
};

}  // namespace vuro
