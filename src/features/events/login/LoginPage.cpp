/*
 * Shows the days of a login event as reward rows and sends claims back to the event. The event's
 * changed signal triggers a redraw, and refresh rebuilds the rows from listData. The list must be
 * attached in AfterCreate before rows are set.
 */
#include "features/events/login/LoginPage.h"

#include "engine/widget/ImageView.h"
#include "features/events/parts/EventParts.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr float kTextWidth = 180;

ClaimState stateOf(const LoginEvent::Day& day) {
    if (day.statue == LoginEvent::get_statue) return ClaimState::Claimed;
    return day.statue == LoginEvent::can_get_statue ? ClaimState::Claimable : ClaimState::NotReached;
}

void finishRow(Widget& row, const LoginEvent::Day& day) {
    ImageView& dayImg = *row.find<ImageView>("dayImg");
    if (!dayImg.load(valueToString("newui/award/text_day_", day.day, ".png"))) dayImg.load("res/skillIcon/0.png");
    // Shrinks tall pictures to a height of 40 but does not enlarge small ones: a height of 80
    // gives 0.5, a height of 20 stays at 1.
    dayImg.setScale(std::min(1.f, 40 / dayImg.height()));
    setTextWithin(*row.find<Widget>("descLabel"), day.desc, kTextWidth);
    showCountedItems(*row.find("itemPanel"), day.itemList);
    row.find("lqBtn")->setVisible(stateOf(day) == ClaimState::Claimable);
    onRowTap(row, {});
}

}  // namespace

void LoginPage::AfterCreate() {
    list_.attach(get("listPanel"), get("unitPanel"));
    watch(event_.changed, [this] { redraw(); });
}

void LoginPage::refresh() {
    std::vector<RewardRow> rows;
    for (const LoginEvent::Day& day : event_.listData()) {
        // The lambdas hold copies of the day and its number, so they don't depend on the event's
        // list staying unchanged.
        rows.push_back({.state = stateOf(day),
                        .claim = [this, number = day.day] { lqBtnClick(number); },
                        .finish = [day](Widget& row) { finishRow(row, day); }});
    }
    get("emptyTxt").setVisible(rows.empty());
    list_.setRows(std::move(rows));
    list_.scrollToRow(0);
}

void LoginPage::lqBtnClick(int day) const {
    const std::string refusal(event_.claim(day));
    if (!refusal.empty()) TipsLayer::Instance().showNoticeMsg(refusal);
}

}  // namespace vuro
