/*
 * Fills the recharge panel: a grid of goods beside the player's gold, VIP progress and the
 * privileges of one level. The goods come by request into goods_, which the grid reads by index,
 * so a change of the list has to be followed by an update of the view. Gold, VIP and card changes
 * come as signals from the player and card data. The privileges can be paged apart from the
 * player's own level through shownLevel_.
 */
#include "features/recharge/RechargeUIPanel.h"

#include "config/shop/VipConf.h"
#include "config/shop/VipLvConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ProgressBar.h"
#include "features/bag/parts/ItemSlot.h"
#include "features/pay/PayOrders.h"
#include "features/recharge/RechargeGoodInfoUI.h"
#include "features/recharge/RechargeParts.h"
#include "features/rewards/parts/ShopGoodsListRequest.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/MYCardData.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/OnTap.h"

namespace vuro {

namespace {

constexpr Size kTileSlot{156, 200};

const MeInfo& me() { return OwnPlayer::getInstance().mMeInfo; }

// Cards show the days left, or the daily offer while the player has none. Other goods show their
// extra gift, or nothing when it is 0.
std::string remarkOn(const Value& record) {
    const MyCardInfo cards = myCardData().GetMyCardInfo();
    const auto cardState = [](MyCardInfo::Flag flag, int64_t days) {
        return flag == MyCardInfo::None ? "每日可领元宝" : valueToString("剩余", days, "天");
    };
    switch (record["type"].toInt()) {
        case ShopGoods::MonthCard: return cardState(cards.monthFlag, cards.monthDays);
        case ShopGoods::YearCard: return cardState(cards.yearFlag, cards.yearDays);
        default: return record["gift"].toInt() > 0 ? valueToString("另赠", record["gift"].toInt(), "元宝") : "";
    }
}

void choose(const Value& record) {
    // Plain gold goes straight to payment; other goods open their own window first, which gets the
    // record before it is shown.
    if (record["type"].toInt() == ShopGoods::Recharge) return payForGoods(record);
    RechargeGoodInfoUI::getInstance().setData(record);
    RechargeGoodInfoUI::getInstance().Show();
}

}  // namespace

RechargeUIPanel::RechargeUIPanel() : Page("RechargeUIPanel") {
    setStackPage();
    button("btnVipBefore", [this] { showPrivileges(shownLevel_ - 1); });
    button("btnVipNext", [this] { showPrivileges(shownLevel_ + 1); });
    button("btnReload", [this] { requestGoods(); });
}

void RechargeUIPanel::AfterCreate() {
    // The grid is given the address of goods_, so the list is refilled in place and never swapped
    // for another vector.
    view_ = InitGrid(
        get("goodsPanel"), &goods_, kTileSlot,
        [] { return std::dynamic_pointer_cast<Widget>(loadLayout("recharge/GoodsTile")); },
        [this](Widget& tile, int index) { fill(tile, goods_[index]); });
    OwnPlayer& player = OwnPlayer::getInstance();
    watch(player.coinsChanged, [this] { setGold(); });
    watch(player.vipChanged, [this] { updateVip(), updateMonthCardInfo(); });
    watch(myCardData().changed, [this] { updateMonthCardInfo(); });
    setGold();
    updateVip();
    get("noGoods").setVisible(goods_.empty());
    // The sample's goods would be replaced by the server's list if this asked for it.
    if (!sample_) requestGoods();
}

void RechargeUIPanel::showSample() {
    goods_.clear();
    // The first tile costs 6, is named for 60, adds a gift of 3 and uses gold_1; the last uses
    // gold_6.
    for (int id = 0; const int price : {6, 30, 68, 128, 328, 648}) {
        goods_.push_back(Value::table({{"name", valueToString(price * 10, "元宝")},
                                       {"price", price},
                                       {"gift", price / 2},
                                       {"pic", valueToString("gold_", ++id)}}));
    }
    // Set only around Show(), because AfterCreate() reads it there. Later reloads ask the server
    // as usual.
    sample_ = true;
    Show();
    sample_ = false;
}

void RechargeUIPanel::updateRecargeCards() {
    // A hidden panel needs no request here, as AfterCreate() makes its own.
    if (IsShow()) requestGoods();
}

void RechargeUIPanel::requestGoods() {
    const ShopGoodsListRequest request{"RechargeUIPanel.goods", "请求充值列表数据失败",
                                       "请求充值列表数据失败,请稍后再试!", "请求充值列表数据返回的信息错误"};
    requestShopGoods(request, [this](const ShopGoods& shop) {
        // Cleared only when the reply is here, so the old list stays up during the wait. The order
        // of kinds below is the order of the tiles.
        goods_.clear();
        for (const auto kind : {ShopGoods::Recharge, ShopGoods::MonthCard, ShopGoods::YearCard})
            std::ranges::copy(shop.group(kind), std::back_inserter(goods_));
        // The reply may come after the panel has closed; the list is kept, but the widgets are
        // left alone.
        if (!IsShow()) return;
        get("noGoods").setVisible(goods_.empty());
        view_->Update();
    });
}

void RechargeUIPanel::fill(Widget& tile, const Value& record) {
    tile.setName(valueToString("goods", record["item_id"].toInt64()));
    tile.find<ImageView>("picture")->loadOrStandIn(pictureOfGoods(record));
    tile.find<Widget>("name")->setText(record["name"].toText());
    tile.find<Widget>("remark")->setText(remarkOn(record));
    tile.find<Widget>("price")->setText(valueToString(record["price"].toNumber(), "元"));
    // The handler holds its own copy of the record, since a refill of goods_ would leave a
    // reference dangling.
    onTap(tile, [record] { choose(record); });
}

void RechargeUIPanel::setGold() { setText("txtOwnGold", OwnPlayer::getInstance().getSelfGold()); }

// Points are held between 0 and the goal, so the bar and the hint can't overshoot: 120 of 500
// gives 24 percent and 380 still to go. A goal of 0 gives an empty bar instead of a division by
// zero. The privileges jump to the next level, even if the player had paged elsewhere.
void RechargeUIPanel::updateVip() {
    const int level = VipConf::checkLvl(me().mVip);
    const int64_t goal = std::max<int64_t>(me().mVipMaxPoint, 0);
    const int64_t points = std::clamp<int64_t>(me().mVipCurrPoint, 0, goal);
    setText("txtOwnVip", valueToString("VIP", level));
    setText("txtVipHint", level == VipConf::max ? "已达最高VIP等级"
                                                : valueToString("再充值", goal - points, "元宝即可成为VIP", level + 1));
    ProgressBar& bar = get<ProgressBar>("vipBar");
    bar.setPercent(goal > 0 ? 100 * float(points) / float(goal) : 0);
    bar.setText(valueToString(points, "/", goal));
    showPrivileges(level + 1);
}

// The remarks read the card data as tiles are filled, so refreshing the grid is enough.
void RechargeUIPanel::updateMonthCardInfo() { view_->Update(); }

void RechargeUIPanel::showPrivileges(int level) {
    // The paging buttons pass a level one off without a check, so the limits are kept here. The
    // table must have a row for each level from 1 to the highest, because the result is
    // dereferenced below.
    shownLevel_ = std::clamp(level, 1, VipConf::max);
    setText("txtPrivileges", valueToString("VIP", shownLevel_, "特权"));
    get("btnVipBefore").setEnabled(shownLevel_ > 1);
    get("btnVipNext").setEnabled(shownLevel_ < VipConf::max);
    showVipText(get("privileges"), *VipLvConf::getDataById(shownLevel_));
}

}  // namespace vuro
