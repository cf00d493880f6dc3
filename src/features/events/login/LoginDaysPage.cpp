#include "features/events/login/LoginDaysPage.h"

#include "engine/widget/ImageView.h"
#include "features/events/parts/EventParts.h"
#include "ui/kit/FittedText.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr float kTextWidth = 180;

ClaimState stateOf(const LoginDays::Day& day) {
    if (day.statue == LoginDays::get_statue) return ClaimState::Claimed;
    return day.statue == LoginDays::can_get_statue ? ClaimState::Claimable : ClaimState::NotReached;
}

void finishRow(Widget& row, const LoginDays::Day& day) {
    ImageView& dayImg = *row.find<ImageView>("dayImg");
    if (!dayImg.load(valueToString("newui/award/text_day_", day.day, ".png"))) dayImg.load("res/skillIcon/0.png");
    dayImg.setScale(std::min(1.f, 40 / dayImg.height()));
    setTextWithin(*row.find<Widget>("descLabel"), day.desc, kTextWidth);
    showCountedItems(*row.find("itemPanel"), day.itemList);
    row.find("lqBtn")->setVisible(stateOf(day) == ClaimState::Claimable);
    onRowTap(row, {});
}

}  // namespace

void LoginDaysPage::AfterCreate() {
    list_.attach(get("listPanel"), get("unitPanel"));
    watch(event_.changed, [this] { redraw(); });
}

void LoginDaysPage::refresh() {
    std::vector<RewardRow> rows;
    for (const LoginDays::Day& day : event_.listData()) {
        rows.push_back({.state = stateOf(day),
                        .claim = [this, number = day.day] { lqBtnClick(number); },
                        .finish = [day](Widget& row) { finishRow(row, day); }});
    }
    get("emptyTxt").setVisible(rows.empty());
    list_.setRows(std::move(rows));
    list_.scrollToRow(0);
}

void LoginDaysPage::lqBtnClick(int day) const {
    const std::string refusal(event_.claim(day));
    if (!refusal.empty()) tell(refusal);
}

}  // namespace vuro
