#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The rules behind a help button: a title and a scrolling text.
class HellRuleUI final : public Page<HellRuleUI> {
public:
    HellRuleUI();

    void setDescKey(std::string_view key);  // of HellDescConf; then Show
    void setDesc(std::string_view text);    // opens it at once
    void showSample() override;

private:
    void AfterCreate() override { redraw(); }
    void redraw();

    std::string title_, text_;
};

}  // namespace vuro
