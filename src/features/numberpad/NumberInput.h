#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The digit pad. It opens empty, and a tap outside closes it.
class NumberInput final : public Page<NumberInput> {
public:
    NumberInput();

    // All three after Show.
    void setCallBackFun(std::function<void()> onChange) { onChange_ = std::move(onChange); }
    void resetOffPosition(float x, float y);
    void resetTbEnter(int number);

    const std::string& tbEnter() const { return tbEnter_; }

private:
    void AfterCreate() override;
    void BeforeClose() override { onChange_ = nullptr; }
    void enter(std::string digits);

    std::string tbEnter_;
    std::function<void()> onChange_;
};

}  // namespace vuro
