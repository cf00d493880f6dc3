#pragma once

#include <deque>
#include <functional>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace vuro {

class TFighter;

// What starts together. An entry names its fighter by server index, and is skipped when that one has left.
class ActionStep {
public:
    using Call = std::function<void(TFighter&)>;

    // `tips` is a literal for the battle trace.
    void add(const TFighter& fighter, Call call, std::string_view tips = {});
    void addChange(const TFighter& fighter, Call call);  // of state: it happens also when the step is dropped

    void play(std::string_view traceAs = {}) const;
    void drop() const;
    bool empty() const { return entries_.empty(); }

    std::optional<double> wait;  // seconds for which it holds a queue

private:
    struct ActionEntry {
        int obj;
        Call fn;
        std::string_view tips;
        bool changesState;
    };
    std::vector<ActionEntry> entries_;
};

// A fighter's steps. It keeps its own time, so that waits add up exactly and no animation can hold it up.
class ActionQueue final : public Node {
public:
    explicit ActionQueue(TFighter& fighter) : fighter_(fighter) {}

    void append(ActionStep step) { steps_.push_back(std::move(step)); }
    double DelayAction(double seconds);  // answers the delay, 0 when none was queued
    bool PlayAction();                   // false for an empty queue
    void PlayActionNow(const ActionStep& step);
    void clear();  // drops the steps
    bool isBusy() const { return resting_ || !steps_.empty(); }

private:
    void update(double delta) override;
    void playOn();

    TFighter& fighter_;
    std::deque<ActionStep> steps_;
    bool resting_ = false;
    double rest_ = 0;          // seconds still to wait
    uint64_t startFrame_ = 0;  // whose time has passed before the start
};

}  // namespace vuro
