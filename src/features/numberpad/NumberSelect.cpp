/*
 * Lets the player choose a number by steps, by the digit pad or by a jump to the maximum. Every
 * change passes through setNumber, which clamps and displays it, and confirm hands the result to
 * the listener.
 */
#include "features/numberpad/NumberSelect.h"

#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

constexpr Vec2 kPadOffset{0, 150};

}  // namespace

NumberSelect::NumberSelect() : Page("NumberSelect") {
    // Counted in 64 bits, so a step beyond the int range is clamped instead of overflowing.
    button("lessBtn", [this] { setNumber(int64_t{number_} - 1); });
    button("addBtn", [this] { setNumber(int64_t{number_} + 1); });
    button("cntBg", [this] { NumberPad::edit(kPadOffset, least_, most_, [this](int number) { setNumber(number); }); });
    button("btnMax", [this] { setNumber(most_); });
    button("btnSure", [this] { confirm(); });
}

void NumberSelect::showInput(std::string prompt, int least, int most, NumberPad::Listener onChosen) {
    Show();
    least_ = least;
    // std::clamp needs bounds in order.
    most_ = std::max(least, most);
    onChosen_ = std::move(onChosen);
    setText("txtPrompt", ToNewRichStr(prompt));
    setNumber(least);
}

void NumberSelect::setNumber(int64_t number) {
    number_ = int(std::clamp<int64_t>(number, least_, most_));
    setText("cntLabel", number_);
}

void NumberSelect::confirm() {
    // Copied first, since Close empties onChosen_.
    const auto tell = onChosen_;
    Close();
    if (tell) tell(number_);
}

void NumberPad::showInput(std::string prompt, int least, int most, Listener onChosen) {
    NumberSelect::getInstance().showInput(std::move(prompt), least, most, std::move(onChosen));
}

}  // namespace vuro
