#pragma once

#include <optional>

#include "engine/scene/Action.h"

namespace vuro {

// One run of an action on one node.
class Action::Step {
public:
    struct Run {
        Node& node;
        const bool& stopped;  // may turn true inside any call-out; nothing more may be done then
    };

    virtual ~Step() = default;
    // Answers the part of `delta` that is left over once the action has ended.
    virtual std::optional<double> advance(const Run& run, double delta) = 0;
};

class Action::Recipe {
public:
    Recipe(double duration, std::function<std::unique_ptr<Step>(const Ease&)> begin)
        : duration(duration), begin(std::move(begin)) {}

    const double duration;
    const std::function<std::unique_ptr<Step>(const Ease&)> begin;
};

}  // namespace vuro
