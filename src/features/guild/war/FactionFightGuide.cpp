/*
 * Two pages: the guide, which turns its pages by dot buttons or by swiping, and the prompt that
 * offers it. Both ways of turning end in showPage, which alone changes the current page and
 * redraws title, text, picture and dots.
 */
#include "features/guild/war/FactionFightGuide.h"

#include "config/guild/FactionFightGuideConf.h"
#include "engine/widget/Button.h"
#include "engine/widget/CheckBox.h"
#include "engine/widget/ScrollView.h"
#include "network/NetSend.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

// The number of pages follows the config table, and the layout must have a button named img1, img2
// and so on for each.
constexpr int kPages = std::size(FactionFightGuideConf::data);
constexpr float kSwipe = 10;

}  // namespace

FactionFightGuide::FactionFightGuide() : Page("FactionFightGuide") {
    for (int page = 1; page <= kPages; ++page) button(valueToString("img", page), [this, page] { showPage(page); });
}

void FactionFightGuide::AfterCreate() {
    showPage(1);
    get("PanelMove").onTouch([this](Widget& area, TouchPhase phase) {
        if (phase != TouchPhase::Ended) return;
        // A drag to the right by at least 10 turns back; any other touch, a plain tap included,
        // turns forward. From x 100 to 115 goes back, from 100 to 105 goes on.
        showPage(area.touchEndPoint().x - area.touchBeganPoint().x >= kSwipe ? page_ - 1 : page_ + 1);
    });
}

void FactionFightGuide::showPage(int page) {
    const FactionFightGuideConf::Row* row = FactionFightGuideConf::getDataById(page);
    // Swiping past either end asks for a page without a row, and the current one stays.
    if (!row) return;
    page_ = page;
    setText("txtTitle", row->title);
    SetScrollViewRichText(&get<ScrollView>("PanelList"), row->msg);
    SetImg(bg(), "imgMap", valueToString("res/newui/factionfight/guide", page, ".jpg"));
    for (int dot = 1; dot <= kPages; ++dot) {
        get<Button>(valueToString("img", dot))
            .setImage(dot == page ? "res/newui/factionfight/icon_02.png" : "res/newui/factionfight/icon_01.png");
    }
}

FactionFightWarm::FactionFightWarm() : Page("FactionFightWarm") {
    button("btnSure", [this] { answer(true); });
    button("btnCancel", [this] { answer(false); });
    button("btnClose", [this] { answer(false); });
}

void FactionFightWarm::answer(bool wantsGuide) {
    // The box counts whichever button was pressed, and is read before the page closes.
    if (get<CheckBox>("CheckBox1").isSelected()) NetSendScript("CFM_C2S_Show");
    Close();
    if (wantsGuide) FactionFightGuide::getInstance().Show();
}

}  // namespace vuro
