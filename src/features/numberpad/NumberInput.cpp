/*
 * Keeps the typed digits as text and reports changes to one listener. The keys build a new text
 * and hand it to enter, which stores it and calls the listener; NumberPad::edit supplies a
 * listener that turns the text into a number within bounds.
 */
#include "features/numberpad/NumberInput.h"

#include "features/numberpad/NumberPad.h"

namespace vuro {
namespace {

// Nine digits, at most 999999999, still fit an int.
constexpr size_t kMostDigits = 9;

}  // namespace

NumberInput::NumberInput() : Page("NumberInput") {
    for (char digit = '0'; digit <= '9'; ++digit)
        button(std::string("btnDigit") + digit, [this, digit] { enter(tbEnter_ + digit); });
    // With an empty text the size wraps round to a huge count, and substr then simply gives an
    // empty text again.
    button("btnDelete", [this] { enter(tbEnter_.substr(0, tbEnter_.size() - 1)); });
    button("btnDone", [this] { Close(); });
}

void NumberInput::AfterCreate() {
    tbEnter_.clear();
    AddMask(true, 0);
}

void NumberInput::resetOffPosition(float x, float y) {
    if (CenterPos()) bg()->setPosition(bg()->position() + Vec2(x, y) * bg()->scale().x);
}

void NumberInput::resetTbEnter(int number) { tbEnter_ = std::to_string(number); }

void NumberInput::enter(std::string digits) {
    if (digits.size() > kMostDigits) return;
    tbEnter_ = std::move(digits);
    // Runs a copy, because a listener that closes the pad empties onChange_ during the call.
    if (const auto tell = onChange_) tell();
}

void NumberPad::edit(Vec2 offset, int least, int most, Listener onChange) {
    NumberInput& pad = NumberInput::getInstance();
    pad.Show();
    pad.resetOffPosition(offset.x, offset.y);
    pad.setCallBackFun([&pad, least, most, onChange = std::move(onChange)] {
        const int entered = Value(pad.tbEnter()).toInt(least);
        // With bounds 5 to 20, typing 1 reports 5 but leaves "1" standing, so 12 can follow;
        // typing 25 reports 20 and rewrites the text.
        const int number = std::max(std::min(entered, most), least);
        // Other entries below the least may be the start of a longer one.
        if (entered > most || (entered == 0 && least > 0)) pad.resetTbEnter(number);
        onChange(number);
    });
}

}  // namespace vuro
