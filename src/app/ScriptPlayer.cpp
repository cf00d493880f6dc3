/*
 * Turns the script text into a list of steps and plays them against the live interface, with one
 * attempt a frame. update hands the due step to play: false means try again next frame, true moves
 * on, and an exception becomes the stored failure, after which nothing more is played. waited_ and
 * frames_ belong to the current step alone and start from zero for the next.
 */
#include "app/ScriptPlayer.h"

#include <stdexcept>

#include "app/Hands.h"
#include "base/Text.h"
#include "engine/Director.h"
#include "engine/Tap.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

// Seconds that a wait for a widget may last when the step names no limit.
constexpr double kLongestWait = 10;

// Without a blank the whole text is the first word and the rest is empty. "wait shop 3" gives
// "wait" and "shop 3", which wait then splits once more.
std::pair<std::string, std::string> splitFirstWord(std::string_view text) {
    const size_t gap = std::min(text.find_first_of(" \t"), text.size());
    return {std::string(text.substr(0, gap)), std::string(trim(text.substr(gap)))};
}

double number(const std::string& text) {
    const auto read = Value(text).maybeNumber();
    if (!read) throw std::runtime_error("'" + text + "' is not a number");
    return *read;
}

Node& widgetOnScreen(const std::string& name) {
    Node* node = Hands::findOnScreen(name);
    if (!node) throw std::runtime_error("no such widget is on screen");
    return *node;
}

Key keyNamed(std::string_view name) {
    constexpr std::pair<std::string_view, Key> keys[] = {
        {"Escape", Key::Escape}, {"Enter", Key::Enter}, {"Backspace", Key::Backspace}, {"Tab", Key::Tab}};
    for (const auto& [keyName, key] : keys) {
        if (keyName == name) return key;
    }
    throw std::runtime_error("unknown key");
}

}  // namespace

ScriptPlayer::ScriptPlayer(std::string_view script) {
    size_t number = 0;
    for (const std::string& line : split(script, "\n")) {
        // Counted before empty lines and # lines are dropped, so that messages name the line of
        // the script and not the index of the step.
        ++number;
        auto [verb, rest] = splitFirstWord(trim(line));
        if (!verb.empty() && !verb.starts_with('#')) steps_.push_back({number, std::move(verb), std::move(rest)});
    }
}

// What is typed may be a password, so only the box is named.
std::string ScriptPlayer::describeStep() const {
    // at() throws once the script is finished, so this may be called only while a step is due.
    const auto& [line, verb, rest] = steps_.at(next_);
    return valueToString("line ", line, ": ", verb, " ", verb == "type" ? splitFirstWord(rest).first : rest);
}

void ScriptPlayer::update(double delta) {
    if (isFinished() || failure_) return;
    try {
        // The delta of the first attempt passed before the step was due and is left out. With
        // frames of 0.25 seconds, "wait 0.5" is done on its third attempt, after 0, 0.25 and 0.5.
        if (frames_++ > 0) waited_ += delta;
        if (!play(steps_[next_])) return;
        ++next_;
        waited_ = frames_ = 0;
    } catch (const std::exception& error) {
        failure_ = describeStep() + ": " + error.what();
    }
}

bool ScriptPlayer::play(const Step& step) {
    const auto& [line, verb, rest] = step;
    if (verb == "wait") return wait(rest);
    if (verb == "type") return type(rest);
    if (verb == "tap") {
        const Vec2 place = widgetOnScreen(rest).worldBox().center();
        // Put off to a later frame while the tap would be taken for half of a double tap or the
        // tips hear none. The widget is looked up anew each time, so the step fails if it goes
        // away meanwhile.
        if (isSecondOfDoubleTap(Tap::now(place)) || !tips::hearsTaps()) return false;
        Hands::tap(place);
    } else if (verb == "touch") {
        const auto [x, y] = splitFirstWord(rest);
        Hands::tap({number(x), number(y)});
    } else if (verb == "key") {
        Hands::press(keyNamed(rest));
    } else if (verb == "shot") {
        if (!Director::saveScreenshot(rest)) throw std::runtime_error("the picture could not be saved");
    } else if (verb == "quit") {
        Director::quit();
        // update adds one after the true below, so next_ lands on the end: the script counts as
        // finished and the steps after quit are skipped.
        next_ = steps_.size() - 1;
    } else {
        throw std::runtime_error("unknown step");
    }
    return true;
}

bool ScriptPlayer::wait(const std::string& what) const {
    // A number is a plain pause. Anything else is a widget name, with an optional limit in seconds
    // behind it.
    if (const auto seconds = Value(what).maybeNumber()) return waited_ >= *seconds;
    const auto [name, limit] = splitFirstWord(what);
    const double longest = limit.empty() ? kLongestWait : number(limit);
    // Looked for before the limit is tested, so a widget that appears in the very last frame still
    // counts.
    if (Hands::findOnScreen(name)) return true;
    if (waited_ >= longest) throw std::runtime_error("it did not appear in time");
    return false;
}

bool ScriptPlayer::type(const std::string& nameAndText) const {
    const auto [name, text] = splitFirstWord(nameAndText);
    Node& box = widgetOnScreen(name);
    // The step takes two frames: the first attempt taps the box, the second expects it to have the
    // focus. update has already raised frames_ to 1 when the first attempt runs.
    if (frames_ == 1) {
        Hands::tap(box.worldBox().center());
        return false;
    }
    if (Director::focus() != &box) throw std::runtime_error("it takes no text");
    Hands::type(text);
    return true;
}

}  // namespace vuro
