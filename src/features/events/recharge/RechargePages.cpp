/*
 * Holds the pages for spending and recharge events, which draw a shared kind of activity record.
 * List pages turn tiers into reward rows, while the single recharge and bonus pages show the items
 * of the first tier. Claims go through RechargeEventPage::claim with the tier's index in the
 * activity, whatever place its row has on screen. A refresh rebuilds the rows or cells from the
 * current record.
 */
#include "features/events/recharge/RechargePages.h"

#include <algorithm>

#include "base/Clock.h"
#include "config/shop/DanBiChongZhiPosConf.h"
#include "core/func/Times.h"
#include "engine/widget/ScrollView.h"
#include "features/events/parts/EventParts.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/rewards/parts/Countdown.h"
#include "features/rewards/parts/Digits.h"
#include "features/rewards/parts/RewardCells.h"
#include "features/rewards/recharge/EndTexts.h"
#include "ui/kit/FittedText.h"
#include "ui/kit/ScreenHelpers.h"

namespace vuro {

namespace {

constexpr int kEndlessAfterYears = 10, kBonusSlots = 6;
constexpr float kTitleWidth = 460, kRowTextWidth = 184, kCellSide = 80, kSpareCellStep = 76;

enum class DayState { Claimable = 1, Taken, NotReached, RechargeToday };

// The order of the tests matters: a taken day stays Taken even if it is also reached, and a
// recharge is offered only for a day that is neither.
DayState checkMrczStatue(const RechargeTier& day) {
    if (day.taken) return DayState::Taken;
    if (day.reached) return DayState::Claimable;
    return day.offersRecharge ? DayState::RechargeToday : DayState::NotReached;
}

int yearOf(int64_t time) { return Clock::localTime(double(time)).tm_year; }

void finishShowcaseCell(ItemGrid& cell, const RewardItem& item) {
    markIfPermanent(cell, item);
    useSourceTip(cell, item, true);
}

}  // namespace

const RechargeTier& RechargeEventPage::firstTier() const {
    // Static, so that the returned reference stays valid when there are no tiers. Callers then see
    // a need of 0 and no items.
    static const RechargeTier none{.need = 0};
    return activity().tiers.empty() ? none : activity().tiers.front();
}

void RechargeEventPage::showTitle() const {
    // Without a title the label keeps the text it had.
    if (activity().title) setTextWithin(get("txtTile"), *activity().title, kTitleWidth);
}

void RechargeEventPage::claim(size_t tierIndex) const {
    // A row's button may be tapped after the record has gone, so the data is checked again here.
    if (hasData()) activity().claim(tierIndex);
}

void SpendingPage::AfterCreate() { list_.attach(get("PanelList"), get("unitPanel")); }

void SpendingPage::refresh() {
    showTitle();
    setText("txtTime", endText());
    std::vector<RewardRow> rows;
    for (const RechargeTier& tier : activity().tiers) {
        // Copies the tier, so filling the row later does not depend on the activity's list.
        const auto finish = [tier](Widget& row) {
            setTextWithin(*row.find<Widget>("txtTips1"), valueToString("累计消费", tier.need, "元宝"), kRowTextWidth);
            for (ItemGrid* cell : showRewardStrip(*row.find("PanelListUnit"), tier.items))
                cell->mbShowObjectDetail = false;
        };
        // The progress is capped at the need: 120 spent of 100 reads "100/100". The index is taken
        // from rows.size() before the push, so it equals the tier's own index.
        rows.push_back({.note = valueToString(std::min(activity().progress, tier.need), "/", tier.need),
                        .state = CheckRecharge(tier),
                        .claim = [this, index = rows.size()] { claim(index); },
                        .finish = finish});
    }
    get("emptyTxt").setVisible(rows.empty());
    list_.setRows(std::move(rows));
}

std::string SpendingPage::endText() const {
    // An unset start is replaced by the current server time, so the span below can still be
    // measured.
    const int64_t start = activity().start > 0 ? activity().start : Func::getCurServerTime(), end = activity().end;
    // No end, or one more than ten calendar years after the start, gives an empty text: from 2024,
    // an end in 2034 is shown and one in 2035 is not.
    if (end <= 0 || int64_t{yearOf(end)} - yearOf(start) > kEndlessAfterYears) return {};
    return "活动结束时间:" + dateToTheMinute(end);
}

void SingleRechargePage::AfterCreate() {
    // One button serves both cases, and its caption is set in refresh by the same isClaimable
    // test. Without data it opens the recharge.
    button("btnConfirm", [this] { hasData() && isClaimable() ? claim(0) : openRecharge(); });
}

void SingleRechargePage::refresh() {
    showDigits(get("panelCzNum"), std::to_string(firstTier().need), "godui/award/NO/05no_0", "czNum");
    runCountdown(get("timeTxt"), {.end = activity().end, .prefix = "活动倒计时：", .format = daysHoursMinutes});
    setText("txtOpt", isClaimable() ? "领 取" : "前往充值");
    setDbczList();
}

void SingleRechargePage::setDbczList() const {
    Node& panel = get("PanelList");
    panel.removeChildren();
    int number = 0;
    for (const RewardItem& item : firstTier().items) {
        // Places are looked up by numbers from 1, so the counter is raised before use.
        const auto* place = DanBiChongZhiPosConf::getInfo(++number);
        ItemGrid& cell = *panel.add(makeRewardCell(item, kCellSide));
        // An item without a configured place falls into a row by its number: the third lands at x
        // = 3 * 76 = 228.
        cell.setPosition(place ? Vec2(float(place->fx), float(place->fy)) : Vec2(kSpareCellStep * float(number), 0));
        finishShowcaseCell(cell, item);
    }
}

// Taken days go to the end. The last of them stays on top for as long as there is nothing to do about the next.
std::vector<size_t> DailyRechargePage::getMrczSortListData(const std::vector<RechargeTier>& days) {
    std::vector<size_t> order;
    for (size_t index = 0; index < days.size(); ++index) order.push_back(index);
    // Sorts indexes, not days, so each row can still name its tier. False sorts before true, and
    // the stable sort keeps the days in order within both groups.
    std::ranges::stable_sort(order, {}, [&](size_t index) { return days[index].taken; });
    // The taken days are at the back, so if the last one isn't taken, none is and the order
    // stands.
    if (order.empty() || !days[order.back()].taken) return order;
    const DayState first = checkMrczStatue(days[order.front()]);
    // Moves the last taken day to the front. With days 0 and 1 taken and day 2 not reached, the
    // order 2, 0, 1 becomes 1, 2, 0. If day 2 can be claimed or recharged for, it stays on top.
    if (first == DayState::Taken || first == DayState::NotReached) std::ranges::rotate(order, order.end() - 1);
    return order;
}

void DailyRechargePage::AfterCreate() { list_.attach(get("PanelList"), get("unitPanel")); }

void DailyRechargePage::refresh() {
    const RechargeActivity& event = activity();
    showTitle();
    // Each half is left out when its time is unset, so a start without an end reads as the start
    // followed by "~".
    setText("txtTime", valueToString(event.start > 0 ? "活动时间：" + dateToTheMinute(event.start) + "~" : "",
                                     event.end > 0 ? dateToTheMinute(event.end) : ""));
    setText("czNumTxt", event.progress);
    std::vector<RewardRow> rows;
    for (const size_t index : getMrczSortListData(event.tiers)) rows.push_back(rowOf(index));
    get("emptyTxt").setVisible(rows.empty());
    list_.setRows(std::move(rows));
    list_.scrollToRow(0);
}

// The index is the day's place in the activity, not its row after sorting; both the day's number
// and the claim rely on that.
RewardRow DailyRechargePage::rowOf(size_t index) const {
    const RechargeTier& day = activity().tiers[index];
    RewardRow row{.title = valueToString("第", index + 1, "天"),
                  .note = valueToString("充值", day.need, "元宝可领取"),
                  .state = CheckRecharge(day),
                  .claim = [this, index] { claim(index); }};
    if (checkMrczStatue(day) == DayState::RechargeToday) {
        // The claimable state is borrowed to get a working button; its caption and action are then
        // replaced, so a tap opens the recharge and claims nothing.
        row.state = ClaimState::Claimable;
        row.buttonText = "充 值";
        row.claim = openRecharge;
    }
    row.finish = [items = day.items](Widget& unit) {
        const std::vector<ItemGrid*> cells = showRewardStrip(*unit.find("itemListPanel"), items);
        for (size_t place = 0; place < cells.size(); ++place) useSourceTip(*cells[place], items[place], true);
    };
    return row;
}

void RechargeBonusPage::AfterCreate() {
    button("descBtn", [this] {
        // The check runs at the tap, since the record may have changed after the button was set
        // up.
        if (hasData() && !activity().rules.empty()) showRules(activity().rules);
    });
}

void RechargeBonusPage::refresh() {
    runCountdown(get("timeTxt"), {.end = activity().end, .prefix = "活动剩余时间：", .endText = "0秒"});
    showDescription(get<ScrollView>("descPanel"), activity().title.value_or(""));
    setText("countTxt", activity().bonusCount);
    setText("totalTxt", activity().progress);
    setCzhlsList();
}

void RechargeBonusPage::setCzhlsList() const {
    const RewardItems& items = firstTier().items;
    // Goes through all six panels, itemPanel_1 to itemPanel_6, so those beyond the last item are
    // emptied of earlier cells. Items after the sixth are not shown.
    for (size_t slot = 0; slot < kBonusSlots; ++slot) {
        Node& panel = get(valueToString("itemPanel_", slot + 1));
        panel.removeChildren();
        if (slot < items.size()) finishShowcaseCell(*showRewardCell(panel, items[slot]), items[slot]);
    }
}

}  // namespace vuro
