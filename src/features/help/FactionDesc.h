#pragma once

#include "config/help/FactionDescConf.h"
#include "engine/widget/ScrollView.h"
#include "ui/page/BasePage.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

// One of the numbered help texts, of the guild or of any other feature.
class FactionDesc final : public Page<FactionDesc> {
public:
    FactionDesc() : Page("FactionDesc") { setOverlay(); }

    void initData(int id) {  // opens it if need be
        if (!IsShow() && !Show()) return;
        const std::string text = FactionDescConf::getDataById(id).value_or("");
        SetScrollViewRichText(&get<ScrollView>("PanelInfo"), ToNewRichStr(text, allFaces()));
    }

    void showSample() override { initData(68); }

private:
    void AfterCreate() override { AddMask(false, 0); }
};

}  // namespace vuro
