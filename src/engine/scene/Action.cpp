#include "engine/scene/Action.h"

#include <algorithm>
#include <utility>

#include "engine/scene/ActionStep.h"
#include "engine/scene/Node.h"

namespace vuro {

namespace {

using Step = Action::Step;
using Actions = std::shared_ptr<const std::vector<Action>>;

// Sums of frame lengths fall a hair short of the time that they make up.
constexpr double kRounding = 1e-6;

template <class Kind, class... Arguments>
Action actionOf(double duration, Arguments... arguments) {
    const auto begin = [=](const Ease& ease) { return std::make_unique<Kind>(ease, arguments...); };
    return Action(std::make_shared<Action::Recipe>(duration, begin));
}

class Tween final : public Step {
public:
    Tween(Ease ease, double seconds, std::function<act::Apply(Node&)> start)
        : ease_(std::move(ease)), seconds_(seconds), start_(std::move(start)) {}

    std::optional<double> advance(const Run& run, double delta) override {
        if (const auto start = std::exchange(start_, nullptr)) apply_ = start(run.node);
        elapsed_ += delta;
        const bool ended = elapsed_ + kRounding >= seconds_;
        if (apply_ && !run.stopped) {
            const float time = ended ? 1 : static_cast<float>(elapsed_ / seconds_);
            apply_(ease_ && !ended ? ease_(time) : time);
        }
        return ended ? std::optional(std::max(elapsed_ - seconds_, 0.0)) : std::nullopt;
    }

private:
    Ease ease_;
    double seconds_, elapsed_ = 0;
    std::function<act::Apply(Node&)> start_;
    act::Apply apply_;
};

class Sequence final : public Step {
public:
    Sequence(Ease ease, Actions actions, int times)
        : ease_(std::move(ease)), actions_(std::move(actions)), total_(actions_->size() * size_t(std::max(times, 0))) {}

    std::optional<double> advance(const Run& run, double delta) override {
        for (; next_ < total_ && !run.stopped; ++next_, current_.reset()) {
            if (!current_) current_ = (*actions_)[next_ % actions_->size()].begin(ease_);
            const auto left = current_->advance(run, delta);
            if (!left) return std::nullopt;
            delta = *left;
        }
        return delta;
    }

private:
    Ease ease_;
    Actions actions_;
    size_t total_, next_ = 0;
    std::unique_ptr<Step> current_;
};

class Parallel final : public Step {
public:
    Parallel(const Ease& ease, const Actions& actions) {
        for (const Action& action : *actions) steps_.push_back(action.begin(ease));
    }

    std::optional<double> advance(const Run& run, double delta) override {
        double leastLeft = delta;
        for (auto& step : steps_) {
            const auto left = run.stopped ? std::optional(delta) : step->advance(run, delta);
            if (!left) continue;
            leastLeft = std::min(leastLeft, *left);
            step.reset();
        }
        std::erase(steps_, nullptr);
        return steps_.empty() ? std::optional(leastLeft) : std::nullopt;
    }

private:
    std::vector<std::unique_ptr<Step>> steps_;
};

class Forever final : public Step {
public:
    Forever(Ease ease, Action action) : ease_(std::move(ease)), action_(std::move(action)) {}

    std::optional<double> advance(const Run& run, double delta) override {
        if (!cycle_) cycle_ = action_.begin(ease_);
        if (const auto left = cycle_->advance(run, delta + std::exchange(carried_, 0))) {
            carried_ = action_.duration() > 0 ? std::fmod(*left, action_.duration()) : 0;
            cycle_.reset();
        }
        return std::nullopt;
    }

private:
    Ease ease_;
    Action action_;
    std::unique_ptr<Step> cycle_;
    double carried_ = 0;
};

float mix(float from, float to, float share) { return from + (to - from) * share; }

uint8_t mixByte(int from, int to, float share) {
    return static_cast<uint8_t>(std::clamp(std::lround(mix(float(from), float(to), share)), 0L, 255L));
}

// Follows `way` from where the node stands, and lets what else moves the node count too.
act::Apply follow(Node& node, std::function<Vec2(float)> way) {
    return [&node, way = std::move(way), origin = node.position(), last = node.position()](float share) mutable {
        origin += node.position() - last;
        node.setPosition(last = origin + way(share));
    };
}

act::Apply straight(Node& node, Vec2 offset) {
    return follow(node, [offset](float share) { return offset * share; });
}

// What turns for ever would lose its precision, so each turn begins within the first.
act::Apply turn(Node& node, float degrees) {
    return [&node, from = std::fmod(node.rotation(), 360.f), degrees](float share) {
        node.setRotation(from + degrees * share);
    };
}

act::Apply sink(Node& node, float depth) {
    return [&node, from = node.depth(), depth](float share) { node.setDepth(mix(from, depth, share)); };
}

}  // namespace

Action::Action() : Action(act::delay(0)) {}

Action::Action(std::shared_ptr<const Recipe> recipe) : recipe_(std::move(recipe)) {}

double Action::duration() const { return recipe_->duration; }

Action Action::eased(Ease ease) const {
    Action copy = *this;
    copy.ease_ = std::move(ease);
    return copy;
}

std::unique_ptr<Step> Action::begin(const Ease& outerEase) const { return recipe_->begin(ease_ ? ease_ : outerEase); }

namespace ease {

Ease in(float rate) {
    return [rate](float t) { return rate > 0 ? std::pow(t, rate) : t; };
}
Ease out(float rate) { return in(rate > 0 ? 1 / rate : 1); }
float sineOut(float t) { return std::sin(toRadians(90 * t)); }
float sineInOut(float t) { return (1 - std::cos(toRadians(180 * t))) / 2; }

float backOut(float t) {
    constexpr float overshoot = 1.70158f;
    const float rest = t - 1;
    return rest * rest * ((overshoot + 1) * rest + overshoot) + 1;
}

}  // namespace ease

namespace act {

Action tween(double seconds, std::function<Apply(Node&)> start) {
    seconds = seconds > 0 ? seconds : 0;
    return actionOf<Tween>(seconds, seconds, std::move(start));
}

Action delay(double seconds) { return tween(seconds, nullptr); }

Action callWithNode(std::function<void(Node&)> function) {
    // Shared, so that a function with state of its own keeps it from one cycle of a repetition to the next.
    return tween(0, [shared = std::make_shared<decltype(function)>(std::move(function))](Node& node) -> Apply {
        if (*shared) (*shared)(node);
        return nullptr;
    });
}

Action call(std::function<void()> function) {
    return function ? callWithNode([function = std::move(function)](Node&) { function(); }) : Action();
}

Action sequence(std::vector<Action> actions) {
    double duration = 0;
    for (const Action& action : actions) duration += action.duration();
    return actionOf<Sequence>(duration, std::make_shared<const std::vector<Action>>(std::move(actions)), 1);
}

Action parallel(std::vector<Action> actions) {
    double duration = 0;
    for (const Action& action : actions) duration = std::max(duration, action.duration());
    return actionOf<Parallel>(duration, std::make_shared<const std::vector<Action>>(std::move(actions)));
}

Action repeat(Action action, int times) {
    const double duration = action.duration() * std::max(times, 0);
    return actionOf<Sequence>(duration, std::make_shared<const std::vector<Action>>(1, std::move(action)), times);
}

Action forever(Action action) { return actionOf<Forever>(action.duration(), action); }

Action moveTo(double seconds, Vec2 position) {
    return tween(seconds, [position](Node& node) { return straight(node, position - node.position()); });
}

Action moveBy(double seconds, Vec2 offset) {
    return tween(seconds, [offset](Node& node) { return straight(node, offset); });
}

Action depthTo(double seconds, float depth) {
    return tween(seconds, [depth](Node& node) { return sink(node, depth); });
}

Action bezierBy(double seconds, Vec2 firstControl, Vec2 secondControl, Vec2 end) {
    const auto curve = [=](float t) {
        const float rest = 1 - t;
        return firstControl * (3 * rest * rest * t) + secondControl * (3 * rest * t * t) + end * (t * t * t);
    };
    return tween(seconds, [curve](Node& node) { return follow(node, curve); });
}

Action scaleTo(double seconds, float scale) { return scaleTo(seconds, scale, scale); }

Action scaleTo(double seconds, float scaleX, float scaleY) {
    return tween(seconds, [=](Node& node) {
        return [=, &node, from = node.scale()](float share) {
            node.setScale(mix(from.x, scaleX, share), mix(from.y, scaleY, share));
        };
    });
}

Action rotateTo(double seconds, float degrees) {
    return tween(seconds,
                 [degrees](Node& node) { return turn(node, std::remainder(degrees - node.rotation(), 360.f)); });
}

Action rotateBy(double seconds, float degrees) {
    return tween(seconds, [degrees](Node& node) { return turn(node, degrees); });
}

Action fadeTo(double seconds, int opacity) {
    return tween(seconds, [opacity](Node& node) {
        return [&node, from = node.opacity(), opacity](float share) { node.setOpacity(mixByte(from, opacity, share)); };
    });
}

Action fadeIn(double seconds) { return fadeTo(seconds, 255); }

Action fadeOut(double seconds) { return fadeTo(seconds, 0); }

Action blink(double seconds, int times) {
    return tween(seconds, [times](Node& node) {
        return [&node, before = node.isVisible(), times](float share) {
            node.setVisible(share == 1 ? before : std::fmod(share * float(times), 1.f) > 0.5f);
        };
    });
}

Action show() {
    return callWithNode([](Node& node) { node.setVisible(true); });
}

Action hide() {
    return callWithNode([](Node& node) { node.setVisible(false); });
}

Action place(Vec2 position) {
    return callWithNode([position](Node& node) { node.setPosition(position); });
}

Action removeSelf() { return callWithNode(&Node::remove); }

}  // namespace act

}  // namespace vuro
