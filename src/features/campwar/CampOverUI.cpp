#include "features/campwar/CampOverUI.h"

#include "engine/widget/ImageView.h"
#include "features/campwar/CampRanking.h"

namespace vuro {

CampOverUI::CampOverUI() : Page("CampOverUI") {
    setLayout("GroupUI");
    addLayoutPart({.jsn = "GroupAccounts"});
    for (const char* name : {"btnClose", "okBtn"}) {
        button(name, [this] {
            overData.reset();
            Close();
        });
    }
}

void CampOverUI::initData(const Value& record) {
    overData = {CampStanding::from(record, 1), CampStanding::from(record, 2), record["win"].toInt(),
                record["prize"].toText()};
}

void CampOverUI::showSample() {
    initData(sampleCampRanks().set("prize", "获得240000银两、100金币"));
    Show();
}

void CampOverUI::AfterCreate() {
    if (!overData) return;
    setText("leftScoreTxt", overData->left.score);
    setText("rightScoreTxt", overData->right.score);
    setText("prizeTxt", overData->prize);
    drawWinner(overData->win);
    showCampRanking(get("rankListLeft"), get("PanelUnit"), overData->left.rows);
    showCampRanking(get("rankListRight"), get("PanelUnit"), overData->right.rows);
}

void CampOverUI::drawWinner(int camp) {
    constexpr std::string_view kVerdicts[] = {"newui/fightactivity/z4.png", "godui/fightactivity/z3.png",
                                              "godui/fightactivity/z2.png"};
    if (camp < 0 || camp >= std::ssize(kVerdicts)) return;
    get<ImageView>("winTxt").load(kVerdicts[camp]);
    ImageView& mark = get<ImageView>("campIcon");
    mark.setVisible(camp != 0 && mark.load(campMarkOf(camp)));
}

}  // namespace vuro
