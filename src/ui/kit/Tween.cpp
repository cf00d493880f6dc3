#include "ui/kit/Tween.h"

namespace vuro::Tween {

namespace {

// In whole steps, so that no rounding builds up.
struct Pulse {
    int value, step, least, most;

    int next() {
        value += step;
        if (value > most) step = -std::abs(step);
        if (value <= least) step = std::abs(step);
        value = std::clamp(value, least, most);
        return value;
    }
};

Action every(double seconds, std::function<void()> call) {
    return act::forever(act::sequence({act::delay(seconds), act::call(std::move(call))}));
}

void pulse(Node& driver, std::vector<Weak<Node>> nodes, double seconds, Pulse values, void (*apply)(Node&, int)) {
    if (nodes.empty()) return;
    driver.runAction(every(seconds, [nodes = std::move(nodes), values, apply]() mutable {
        const int value = values.next();
        for (Node* node : nodes) {
            if (node) apply(*node, value);
        }
    }));
}

}  // namespace

void fadeTo(Node& driver, std::vector<Weak<Node>> nodes) {
    pulse(driver, std::move(nodes), 0.0167, {255, -5, 25, 200},
          [](Node& node, int opacity) { node.setOpacity(opacity); });
}

void scaleTo(Node& driver, std::vector<Weak<Node>> nodes) {
    pulse(driver, std::move(nodes), 0.01, {100, -1, 50, 120},
          [](Node& node, int percent) { node.setScale(float(percent) / 100); });
}

void setInterval(Node& node, std::function<void()> call, double seconds) {
    node.stopAllActions();
    node.runAction(every(seconds, std::move(call)));
}

void onEnterFrame(Node* node, std::function<void()> call) {
    if (node) setInterval(*node, std::move(call), 0.0333);
}

}  // namespace vuro::Tween
