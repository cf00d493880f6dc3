#include "features/campwar/CampRuleUI.h"

#include "config/help/RuleTexts.h"
#include "engine/widget/ScrollView.h"
#include "ui/text/RichItems.h"

namespace vuro {

CampRuleUI::CampRuleUI() : Page("CampRuleUI") {
    for (const char* name : {"btnConfirm", "bgLayer"}) button(name, [this] { Close(); });
}

void CampRuleUI::AfterCreate() {
    RemoveMask();
    SetScrollViewRichText(&get<ScrollView>("contentLayer"), CampDescConf::getDescByKey("CampDesc"));
}

}  // namespace vuro
