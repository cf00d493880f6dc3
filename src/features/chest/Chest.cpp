#include "features/chest/Chest.h"

#include "core/func/Times.h"
#include "features/chest/Carousel.h"
#include "features/chest/ChestReward.h"
#include "features/purchase/Purchase.h"
#include "network/NetSend.h"
#include "ui/cells/CellImages.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OpenPages.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using ChestConf::kJade, ChestConf::kSilver;

constexpr std::string_view titleImgTb[] = {"zi7", "zi6", "zi5"};
constexpr float kHotSize = 70, kHotPitch = 80;

void offerMoneyJar(int64_t missing, Purchase::Continuation then) {
    TipsLayer::Instance().showWarning("银两不足，是否使用招财罐？", [=] {
        if (ObjectManager::myLevel() < g_LevelFunction_BuyMoney)
            return tell(valueToString("等级达到", g_LevelFunction_BuyMoney, "级才能使用此功能！"));
        Purchase::autoExchangeMoney(missing, then);
    });
}

void showItems(Widget& panel, std::span<const int> ids) {
    panel.removeChildren();
    for (const int id : ids) {
        if (id <= 0) continue;
        const float x = kHotPitch * float(panel.childCount()) + kHotSize / 2;
        ItemGrid* cell = panel.add(Func::createItemGridByItemid(id));
        cell->setGridSize(kHotSize, kHotSize);
        cell->setPosition(x, panel.height() / 2);
        cell->showTips();
    }
}

}  // namespace

Chest::Chest() : Page("Chest") {
    setStackPage();
    button("btnFree", [this] { draw(Draw::Free); });
    button("btnBuyOne", [this] { draw(Draw::One); });
    button("btnTen", [this] { draw(Draw::Many); });
}

void Chest::setSelect(int box) {
    if (!IsShow()) select_ = box;
}

void Chest::AfterCreate() {
    carousel_ = get("chestpanel").add(make<Carousel>());
    carousel_->start(select_, [this] { updateSelect(); });
    watch(ChestData::events().changed, [this] { updateDownTimer(); });
}

void Chest::BeforeClose() {
    select_ = kSilver;
    wasFree_ = false;
    shownHot_.reset();
    if (ChestReward::getInstance().IsShow()) ChestReward::getInstance().Close();
}

void Chest::updateSelect() {
    select_ = carousel_->centredBox();
    updateDownTimer();
}

void Chest::updateDownTimer() {
    const ChestConf::Row& row = *ChestConf::getConig(select_);
    get<ImageView>("imgTips").load(valueToString("newui/chest/", titleImgTb[select_ - 1], ".png"));
    for (const char* name : {"PanelFree", "PanelBuyOne", "PanelItemList", "downTimeTxt"}) get(name).setVisible(false);
    for (const char* name : {"imgIcon", "Image_39"})
        get<ImageView>(name).load(row.coin == g_COINS_MONEY ? "newui/base/money.png" : "newui/base/gold.png");
    setText("txtMoney", row.onegold);
    setText("txtMoneyTen", row.tengold);
    setText("txtTen", select_ == kJade ? "购买五个" : "购买十个");
    if (select_ == kJade && ChestData::getHotItems()) drawHotItems(*ChestData::getHotItems());
    if (select_ != kJade && ChestData::getTimes()) drawFreeDraws(row, *ChestData::getTimes());
}

void Chest::drawFreeDraws(const ChestConf::Row& row, const ChestData::Times& times) {
    const bool free = times.isFree(row.box);
    get(free ? "PanelFree" : "PanelBuyOne").setVisible(true);
    setText("txtFreeTips", row.maxcnt > 0 ? valueToString("免费次数", row.maxcnt - times.silvercount, "/", row.maxcnt)
                                          : "免费次数1/1");
    get("downTimeTxt").setVisible(!free && times.hasDrawsLeft(row.box));
    setText("downTimeTxt", Func::second2Src(times.of(row.box)) + "后免费");
}

void Chest::drawHotItems(const ChestData::HotItems& hot) {
    get("PanelItemList").setVisible(true);
    if (std::exchange(shownHot_, hot) == hot) return;
    showItems(get("PanelItem1"), {&hot.weekhot, 1});
    showItems(get("PanelItem2"), hot.dayhot);
}

void Chest::draw(Draw kind) {
    if (select_ == kJade && kind == Draw::Free) return;
    const ChestConf::Row& row = *ChestConf::getConig(select_);
    if (!ChestData::isOpen(select_)) return tell(row.vip ? "VIP达到11级才开放灵玉宝箱的哦" : "功能尚未开启！");
    const int64_t price = kind == Draw::Free ? 0 : kind == Draw::One ? row.onegold : row.tengold;
    const auto send = [box = select_, drawn = kind == Draw::Many ? row.tenType : row.oneType] {
        NetSendScript("treasure_drawBox", Value::table({{"type", drawn}}));
        type = box;
        isAwaited = stillAwaited();
    };
    const int64_t missing = row.coin == g_COINS_MONEY ? price - ObjectManager::myMoney() : 0;
    if (missing > 0) return offerMoneyJar(missing, send);
    if (kind != Draw::One || !wasFree_) {
        wasFree_ |= kind == Draw::Free;
        return send();
    }
    if (row.coin != g_COINS_MONEY && price > ObjectManager::myGold()) return Purchase::offerRecharge();
    const std::string_view coin = row.coin == g_COINS_MONEY ? "银两" : "元宝";
    const bool moreLater = ChestData::getTimes() && ChestData::getTimes()->hasDrawsLeft(row.box);
    const std::string_view reason = moreLater ? "还没到下次免费的时间" : "今天的免费次数已用完";
    TipsLayer::Instance().showWarning(valueToString(reason, "，是否花费", price, coin, "购买一个？"), [=, this] {
        wasFree_ = false;
        send();
    });
}

void Chest::showSample() {
    Show();
    drawFreeDraws(*ChestConf::getConig(select_), ChestData::getTimes().value_or(ChestData::Times()));
}

}  // namespace vuro
