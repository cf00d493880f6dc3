#pragma once

#include <optional>
#include <string>
#include <vector>

namespace vuro {

// Plays the steps of --script, at most one a frame.
class ScriptPlayer {
public:
    explicit ScriptPlayer(std::string_view script);

    void update(double delta);
    bool isFinished() const { return next_ == steps_.size(); }
    // The step that failed and why; the player stops there.
    const std::optional<std::string>& failure() const { return failure_; }
    std::string describeStep() const;  // the one that is due

private:
    struct Step {
        size_t line;
        std::string verb, rest;
    };

    bool play(const Step& step);  // true: done. Throws the reason of a failure.
    bool wait(const std::string& what) const;
    bool type(const std::string& nameAndText) const;

    std::vector<Step> steps_;
    size_t next_ = 0;
    double waited_ = 0;
    int frames_ = 0;
    std::optional<std::string> failure_;
};

}  // namespace vuro
