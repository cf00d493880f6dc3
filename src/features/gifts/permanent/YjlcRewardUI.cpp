#include "features/gifts/permanent/YjlcRewardUI.h"

#include <algorithm>

#include "config/shop/PayShopConf.h"
#include "config/world/roles/RoleShapeConf.h"
#include "engine/anim/KMAnimationSpine.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "features/gifts/permanent/PermanentRecharge.h"
#include "features/pay/PayOrders.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/rewards/parts/RewardCells.h"
#include "features/rewards/parts/ShopGoodsListRequest.h"
#include "model/gates/OpenFunctions.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/baseFunc.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"
#include "ui/page/OpenPages.h"

namespace vuro {

namespace {

using namespace PermanentRecharge;

constexpr int kPortrait = 1000130;
constexpr float kHeroScale = 0.6f;
constexpr int jiangZiYaId = 524, kJiangZiYaGeneral = 20005;
constexpr float kSparkInset = 5, kSparkSpeed = 500;

void setSpinePanel(Node& panel) {
    const RoleShapeRow* row = RoleShapeConf::getInfo(kPortrait);
    if (!row) return;
    const std::string stem(row->spinePath);
    const auto hero = KMAnimationSpine::createWithJsonFile(stem + ".json", stem + ".atlas");
    if (!hero) return;
    hero->setScale(kHeroScale);
    if (row->spineSpeed > 0) hero->setSpeed(row->spineSpeed);
    hero->setAnimation("animation", true);
    panel.add(hero);
}

std::vector<ItemGrid*> setListView(Node& panel, const RewardItems& items) {
    const std::vector<ItemGrid*> cells = showRewardStrip(panel, items, StripAlign::Centre);
    for (size_t index = 0; index < cells.size(); ++index) cells[index]->setCount(items[index].count, true);
    return cells;
}

void presentStarGeneral(ItemGrid& cell) {
    const Rect border(kSparkInset, kSparkInset, cell.width() - 2 * kSparkInset, cell.height() - 2 * kSparkInset);
    particleEffect::runParticleRect(&cell, 1, border, kSparkSpeed, true, 0, 2);
    cell.onTouch([](Widget& touched, TouchPhase phase) {
        if (!openFunctions().GetOpenFun(g_OpenFunXJ)) return ItemGrid::onTipTouch(touched, phase);
        if (phase == TouchPhase::Ended && !baseFunc::showSpecialItemTips(jiangZiYaId))
            openBy("StarGeneralInfoUI", "showByTab", 1, 1, kJiangZiYaGeneral);
    });
}

void requestCzGoods() {
    static constexpr char kNoGoods[] = "请求充值列表数据返回的信息错误";
    requestShopGoods(
        {"KMGetGoodTimerout4", "请求充值列表数据失败", "请求充值列表数据失败,请稍后再试!", kNoGoods},
        [isAwaited = stillAwaited()](const ShopGoods& goods) {
            if (!isAwaited()) return;
            const std::vector<Value> all = goods.group(ShopGoods::Recharge);
            if (all.empty()) return tell(kNoGoods);
            payForGoods(std::ranges::min(all, {}, [](const Value& one) { return one["price"].toNumber(); }));
        });
}

std::string yuanText(int64_t gold) { return valueToString(double(gold) / PayShopConf::kGoldPerYuan, "元"); }

std::string tabName(int position) { return valueToString("tabBtn_", position); }

int checkFirstIndex() {
    for (const ClaimState wanted : {ClaimState::Claimable, ClaimState::NotReached}) {
        for (int position = startTabIndex; position <= endTabIndex; ++position) {
            if (tierAt(position) && CheckRecharge(*tierAt(position)) == wanted) return position;
        }
    }
    return startTabIndex;
}

void giveSample(int page) {
    RechargeActivity sample{.progress = 325};
    for (const int need : {60, 300, 980, 1980, 3280, 6480}) {
        sample.tiers.push_back({.need = need,
                                .items = {{jiangZiYaId}, {10075, 100}, {10010}, {627, 5}},
                                .reached = page == kSecondPage && need <= sample.progress});
    }
    if (!data(page)) setData(page, &sample);
}

}  // namespace

void YjlcOneRewardUI::showSample() {
    giveSample(kFirstPage);
    Show();
}

void YjlcOneRewardUI::AfterCreate() {
    setSpinePanel(get("spinePanel"));
    button("czBtn", requestCzGoods);
    button("lqBtn", [this] {
        if (!data(kFirstPage)) return;
        data(kFirstPage)->claim(0);
        Close(0.1);
    });
    watch(changed, [this] { setInfoData(); });
    setInfoData();
}

void YjlcOneRewardUI::setInfoData() const {
    const RechargeTier* tier = tierAt(1);
    if (!tier) return;
    const ClaimState state = CheckRecharge(*tier);
    setText("needTxt", "累计充值" + yuanText(tier->need) + "，即可领取");
    get("czBtn").setVisible(state == ClaimState::NotReached);
    get("lqBtn").setVisible(state != ClaimState::NotReached);
    get("lqBtn").setEnabled(state == ClaimState::Claimable);
    Func::SetRedCircle(&get("lqBtn"), state == ClaimState::Claimable);
    for (ItemGrid* cell : setListView(get("listPanel"), tier->items)) {
        if (cell->itemId == jiangZiYaId) presentStarGeneral(*cell);
    }
}

YjlcTwoRewardUI::YjlcTwoRewardUI() : Page("YjlcTwoRewardUI") {
    button("czBtn", openRecharge);
    for (int position = startTabIndex; position <= endTabIndex; ++position)
        button(tabName(position), [this, position] { setSelectedTabBtn(position); });
}

void YjlcTwoRewardUI::showSample() {
    giveSample(kSecondPage);
    Show();
}

void YjlcTwoRewardUI::AfterCreate() {
    setSpinePanel(get("spinePanel"));
    watch(changed, [this] { data(kSecondPage) ? setSelectedTabBtn(selectedTabBtnIndex) : Close(); });
    setSelectedTabBtn(checkFirstIndex());
}

void YjlcTwoRewardUI::setSelectedTabBtn(int selected) {
    selectedTabBtnIndex = selected;
    for (int position = startTabIndex; position <= endTabIndex; ++position) {
        Button& tab = get<Button>(tabName(position));
        const RechargeTier* tier = tierAt(position);
        tab.setVisible(tier != nullptr);
        if (tier) tab.setText(yuanText(tier->need));
        tab.setSelected(position == selected);
        tab.setTouchEnabled(position != selected);
        Func::SetRedCircle(&tab, isClaimable(position));
    }
    setInfoData();
}

void YjlcTwoRewardUI::setInfoData() const {
    const RechargeTier* tier = tierAt(selectedTabBtnIndex);
    if (!tier) return;
    ImageView& headline = get<ImageView>("descImg");
    if (!headline.load(valueToString("godui/award/leiChong/bg_leichong", tier->need, ".png")))
        headline.load("godui/award/leiChong/bg_leichong.png");
    setText("czRmbTxt", yuanText(data(kSecondPage)->progress));

    const ClaimState state = CheckRecharge(*tier);
    showClaimButton(get("lqBtn"), nullptr, state, [index = selectedTabBtnIndex - 1] {
        if (data(kSecondPage)) data(kSecondPage)->claim(index);
    });
    setText("btnTxt", state == ClaimState::Claimed ? "已领取" : "领取奖励");
    Func::SetRedCircle(&get("lqBtn"), state == ClaimState::Claimable);
    setListView(get("listPanel"), tier->items);
}

}  // namespace vuro
