#include "features/itemtips/HellRuleUI.h"

#include "config/help/HellDescConf.h"
#include "engine/widget/ScrollView.h"
#include "ui/text/RichItems.h"

namespace vuro {

HellRuleUI::HellRuleUI() : Page("HellRuleUI") {}

void HellRuleUI::setDescKey(std::string_view key) {
    title_ = HellDescConf::getTitleByKey(key);
    text_ = HellDescConf::getDescByKey(key);
    if (IsShow()) redraw();
}

void HellRuleUI::setDesc(std::string_view text) {
    title_.clear();
    text_ = text;
    Show();
}

void HellRuleUI::showSample() {
    setDescKey("HellDesc");
    Show();
}

void HellRuleUI::redraw() {
    setText("windowTitle", title_.empty() ? "规则说明" : title_);
    SetScrollViewRichText(&get<ScrollView>("rules"), text_);
}

}  // namespace vuro
