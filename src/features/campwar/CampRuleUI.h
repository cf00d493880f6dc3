#pragma once

#include "config/help/RuleTexts.h"
#include "engine/widget/ScrollView.h"
#include "ui/page/BasePage.h"
#include "ui/text/RichItems.h"

namespace vuro {

class CampRuleUI final : public Page<CampRuleUI> {
public:
    CampRuleUI() : Page("CampRuleUI") {
        for (const char* name : {"btnConfirm", "bgLayer"}) button(name, [this] { Close(); });
    }

private:
    void AfterCreate() override {
        RemoveMask();
        SetScrollViewRichText(&get<ScrollView>("contentLayer"), CampDescConf::getDescByKey("CampDesc"));
    }
};

}  // namespace vuro
