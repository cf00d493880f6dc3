/*
 * Sets up a page of check boxes over StripFilter's shared switches: opening copies their state
 * into the boxes, and BeforeClose stores the result.
 */
#pragma once

#include "engine/widget/CheckBox.h"
#include "features/chat/StripFilter.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"

namespace vuro {

// Chooses the channels of the home screen's chat strip.
class HomeChatSetupUI final : public Page<HomeChatSetupUI> {
public:
    HomeChatSetupUI() : Page("HomeChatSetupUI") {
        button("xxBtn", [this] {
            Close();
            UIManager::showUI("CallMsgUI");
        });
    }

private:
    void AfterCreate() override {
        for (StripFilter::Switch& each : StripFilter::switches()) {
            auto& box = get<CheckBox>(each.checkBox);
            box.setSelected(each.on);
            // The handler holds a reference to the switch, so the switches must stay in place for
            // as long as the box can change.
            box.onChange([&each](bool on) { each.on = on; });
        }
    }

    void BeforeClose() override { StripFilter::saveSetUpInfo(); }
};

}  // namespace vuro
