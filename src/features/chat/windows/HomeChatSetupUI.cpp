/*
 * Ties check boxes to the strip's switches. Each box starts from its switch and writes a change
 * straight back, and closing the page saves the set, so there is no way to cancel.
 */
#include "features/chat/windows/HomeChatSetupUI.h"

#include "engine/widget/CheckBox.h"
#include "features/chat/StripFilter.h"
#include "ui/page/UIManager.h"

namespace vuro {

HomeChatSetupUI::HomeChatSetupUI() : Page("HomeChatSetupUI") {
    button("xxBtn", [this] {
        Close();
        UIManager::showUI("CallMsgUI");
    });
}

void HomeChatSetupUI::AfterCreate() {
    for (StripFilter::Switch& each : StripFilter::switches()) {
        auto& box = get<CheckBox>(each.checkBox);
        box.setSelected(each.on);
        box.onChange([&each](bool on) { each.on = on; });
    }
}

void HomeChatSetupUI::BeforeClose() { StripFilter::saveSetUpInfo(); }

}  // namespace vuro
