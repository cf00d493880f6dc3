/*
 * The dialog behind NumberPad::showInput, holding one number, its bounds and the listener until it
 * closes.
 */
#pragma once

#include "features/numberpad/NumberPad.h"
#include "ui/page/BasePage.h"

namespace vuro {

class NumberSelect final : public Page<NumberSelect> {
public:
    NumberSelect();

    void showInput(std::string prompt, int least, int most, NumberPad::Listener onChosen);
    void showSample() override { showInput("请选择要打开的数量", 1, 20, {}); }

private:
    void BeforeClose() override { onChosen_ = nullptr; }
    void setNumber(int64_t number);
    void confirm();

    // After showInput, least_ <= number_ <= most_ holds.
    int least_ = 1, most_ = 1, number_ = 1;
    NumberPad::Listener onChosen_;
};

}  // namespace vuro
