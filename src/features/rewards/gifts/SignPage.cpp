#include <algorithm>

#include "base/Clock.h"
#include "base/Find.h"
#include "config/rewards/SignRewardsConf.h"
#include "core/constants/Activities.h"
#include "core/func/Times.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ScrollView.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/rewards/parts/RewardCells.h"
#include "model/tasks/TaskData.h"
#include "network/NetSend.h"
#include "ui/kit/RedCircle.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"

namespace vuro {

namespace {

using SignRewardsConf::Row;

constexpr int kTargets = 5, kTargetClaimed = 2;
constexpr double kSecondsPerTurn = 15;

const TaskData::SignTarget* targetOf(int index) { return findValue(taskData().target, index); }

int stateOfDay(int day) {
    if (day <= taskData().signDays) return g_SIGN_REWARDS_GET;
    return day - 1 == taskData().signDays && !taskData().isSigned ? g_SIGN_REWARDS_CAN_GET : g_SIGN_REWARDS_NOT_GET;
}

void showVipMark(const Widget& unit, int vip) {
    unit.find("signVipPanel")->setVisible(vip > 0);
    const auto showDigit = [&](std::string_view name, bool shown, int digit) {
        ImageView& image = *unit.find<ImageView>(name);
        image.setVisible(shown);
        if (shown) image.load(valueToString("res/newui/sign/", digit, ".png"));
    };
    showDigit("vip_1", vip < 10, vip);
    showDigit("vip_2", vip >= 10, vip / 10);
    showDigit("vip_3", vip >= 10, vip % 10);
}

void showDayState(const Widget& unit, int state) {
    const bool claimed = state == g_SIGN_REWARDS_GET, claimable = state == g_SIGN_REWARDS_CAN_GET;
    unit.find<ImageView>("unitBgImg")
        ->load(claimable ? "godui/base/B_btn03_0.png"
               : claimed ? "godui/base/B_btn03_2.png"
                         : "godui/base/B_btn03_1.png");
    unit.find("signMaskImg")->setVisible(claimed);
    unit.find("signGouImg")->setVisible(claimed);
    Node& rays = *unit.find("signEffectImg");
    rays.setVisible(claimable);
    rays.stopAllActions();
    if (claimable) rays.runAction(act::forever(act::rotateBy(kSecondsPerTurn, 360)));
}

void tapDay(const Row& row, Vec2 point) {
    if (row.itemid <= 0) return;
    if (stateOfDay(row.day) == g_SIGN_REWARDS_CAN_GET) return TaskData::dailySignDoSign();
    tips::show<TaskTip>(point, TaskTip::Data{.itemid = row.itemid, .day = row.day});
}

class SignPage final : public HubPage {
public:
    SignPage() : HubPage("SignReward") {}

private:
    void AfterCreate() override {
        const int month = Clock::localTime(double(Func::getCurServerTime() - SignRewardsConf::kDayTurnsAt)).tm_mon + 1;
        signConfData = SignRewardsConf::getMonthData(month);
        createSignListView();
        watch(taskData().signChanged, [this] { updateSign(); });
    }

    void refresh() override { updateSign(); }

    void updateSign() {
        setText("signCntLabel", taskData().signDays);
        setSignTarget();
        for (int index = 1; index <= kTargets; ++index) setSignTargetItem(index);
        for (const Row& row : signConfData) showDayState(get(valueToString("signDay", row.day)), stateOfDay(row.day));
    }

    // The row of the next day to sign stands at the top, as far as the list allows.
    void afterOpening() override {
        ScrollView& grid = get<ScrollView>("signListPanel");
        const float above = float(std::max(0, taskData().signDays) / columns()) * get("PanelUnit").height();
        grid.setContentOffset({0, std::min(grid.minOffset().y + above, grid.maxOffset().y)});
    }

    int columns() const { return int(get("signListPanel").width() / get("PanelUnit").width()); }

    void createSignListView() {
        ScrollView& grid = get<ScrollView>("signListPanel");
        const Widget& pattern = get("PanelUnit");
        const int across = columns(), rows = (int(signConfData.size()) + across - 1) / across;
        grid.setInnerSize({grid.width(), float(rows) * pattern.height()});
        for (int index = 0; const Row& row : signConfData) {
            Widget* unit = grid.content().add(createSignListUnit(pattern, row));
            unit->setPosition(float(index % across) * pattern.width(),
                              float(rows - 1 - index / across) * pattern.height());
            ++index;
        }
    }

    static Ref<Widget> createSignListUnit(const Widget& pattern, const Row& row) {
        const Ref<Widget> unit = pattern.cloneAs<Widget>();
        unit->setName(valueToString("signDay", row.day));
        unit->setVisible(true);
        unit->find<Widget>("signDayLabel")->setText(valueToString("第", row.day, "天"));
        showRewardCell(*unit->find("signItem"), {row.itemid, row.count})->setTouchEnabled(false);
        showVipMark(*unit, row.vip);
        unit->onTouch([&row](Widget& touched, TouchPhase phase) {
            if (phase == TouchPhase::Ended) tapDay(row, touched.touchEndPoint());
        });
        return unit;
    }

    // Each target has a stretch of the bar of its own, however many days it asks for.
    float barLength() const {
        const Widget& bar = get("PanelRatebar");
        const float origin = bar.parent()->toWorld(bar.position()).x,
                    scale = bar.parent()->worldBox().width / bar.parent()->width();
        const double days = taskData().signDays;
        float length = 0;
        for (int index = 1, before = 0; index <= kTargets; ++index) {
            const TaskData::SignTarget* target = targetOf(index);
            if (!target || target->need <= 0) break;
            const Rect range = get(valueToString("PanelRateRange", index)).worldBox();
            const bool endsHere = before < target->need && days <= target->need;
            const double share = endsHere ? (days - before) / (target->need - before) : 1;
            length = (range.x + float(share) * range.width - origin) / scale;
            if (endsHere) break;
            before = target->need;
        }
        return length;
    }

    void setSignTarget() const {
        Widget& bar = get("PanelRatebar");
        const float length = barLength();
        bar.setVisible(length >= 1);
        if (length >= 1) bar.setSize({length, bar.height()});
    }

    void setSignTargetItem(int index) {
        const Widget& slot = get(valueToString("PanelItem", index));
        const TaskData::SignTarget* target = targetOf(index);
        const bool claimable = target && target->state == TaskData::kClaimable;
        const bool claimed = target && target->state == kTargetClaimed;
        slot.find("ImageItemBG")->setVisible(!claimable && !claimed);
        slot.find("ImageItemBgV")->setVisible(claimable || claimed);
        slot.find("ImageItemDone")->setVisible(claimed);
        slot.find<Widget>("needLabel")->setText(target ? valueToString(target->need, "天") : "");

        Node& view = *slot.find("PanelItemView");
        view.removeChildren();
        const RewardItems items = target ? readRewardItems(target->itemInfo) : RewardItems();
        if (!items.empty() && items.front().id > 0) showTargetCell(view, index, items.front(), claimable);
        Func::SetRedCircle(&view, claimable, {12, 12});
    }

    static void showTargetCell(Node& view, int index, const RewardItem& item, bool claimable) {
        ItemGrid& cell = *showRewardCell(view, item);
        cell.setCount(item.count, true);
        for (const char* frame : {"imgBg", "imgBox", "imgSPBox"}) cell.part(frame).setVisible(false);
        cell.onTouch([claimable, index, item](Widget&, TouchPhase phase) {
            if (phase != TouchPhase::Ended) return;
            if (!claimable) return showItemTip(item);
            NetSendScript("dailySignMuBiao", Value::table({{"index", index}}));
        });
    }

    std::span<const Row> signConfData;
};

}  // namespace

void addSignPage() { HubPage::add<SignPage>(RewardType::mrqdIndex); }

}  // namespace vuro
