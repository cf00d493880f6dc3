#pragma once

#include "config/help/HellDescConf.h"
#include "engine/widget/ScrollView.h"
#include "ui/page/BasePage.h"
#include "ui/text/RichItems.h"

namespace vuro {

// The rules behind a help button: a title and a scrolling text.
class HellRuleUI final : public Page<HellRuleUI> {
public:
    HellRuleUI() : Page("HellRuleUI") {}

    void setDescKey(std::string_view key) {  // of HellDescConf; then Show
        title_ = HellDescConf::getTitleByKey(key);
        text_ = HellDescConf::getDescByKey(key);
        if (IsShow()) redraw();
    }

    void setDesc(std::string_view text) {  // opens it at once
        title_.clear();
        text_ = text;
        Show();
    }

    void showSample() override {
        setDescKey("HellDesc");
        Show();
    }

private:
    void AfterCreate() override { redraw(); }

    void redraw() {
        setText("windowTitle", title_.empty() ? "规则说明" : title_);
        SetScrollViewRichText(&get<ScrollView>("rules"), text_);
    }

    std::string title_, text_;
};

}  // namespace vuro
