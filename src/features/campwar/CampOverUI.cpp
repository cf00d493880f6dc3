#include "features/campwar/CampOverUI.h"

#include <algorithm>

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
    showRanking("rankListLeft", overData->left.rows);
    showRanking("rankListRight", overData->right.rows);
}

// The player's own row is in view.
void CampOverUI::showRanking(std::string_view panel, const std::vector<CampRankRow>& rows) const {
    Widget& unit = get("PanelUnit");
    ScrollView& list = showCampRanking(get(panel), unit, rows);
    const auto own = std::ranges::find(rows, true, &CampRankRow::isOwn);
    if (own == rows.end()) return;
    const float hidden = unit.height() * float(own - rows.begin() + 1) - list.height();
    if (hidden > 0) list.setContentOffset(list.minOffset() + Vec2(0, hidden));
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
