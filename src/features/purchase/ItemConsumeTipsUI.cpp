#include "features/purchase/ItemConsumeTipsUI.h"

#include "config/items/ItemsConf.h"
#include "config/items/PricesConf.h"
#include "core/constants/Player.h"
#include "engine/Tap.h"
#include "features/numberpad/NumberPad.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"

namespace vuro {
namespace {

using PricesConf::kMostAtOnce;
constexpr Vec2 kPadOffset{0, 175};

}  // namespace

ItemConsumeTipsUI::ItemConsumeTipsUI() : Page("ItemConsumeTipsUI") {
    button("lessBtn", [this] { setCount(std::max(offer_.count - 1, 1)); });
    button("addBtn", [this] { setCount(std::min(offer_.count + 1, kMostAtOnce)); });
    button("cntBg", [this] { NumberPad::edit(kPadOffset, 1, kMostAtOnce, [this](int count) { setCount(count); }); });
    button("btnCancel", [this] { Close(); });
    button("btnBuy", [this] { buy(); });
}

void ItemConsumeTipsUI::offer(Offer offer) {
    Close();
    offer_ = std::move(offer);
    Show();
}

void ItemConsumeTipsUI::showSample() { offer({.product = {1, g_ITEM_XIAO_LA_BA, 5}, .count = 3}); }

void ItemConsumeTipsUI::AfterCreate() {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(offer_.product.itemid);
    if (!row) return Close();
    Widget& holder = get("itemPanel");
    holder.add(Func::createItemGridByItemid(row->id))->setPosition(holder.size().center());
    if (offer_.coin) setText("windowTitle", "货币兑换");
    setText("nameLabel", row->name);
    setText("txtHeld", valueToString("现有：", held()));
    setText("btnBuy", offer_.coin ? "兑换" : "购买");
    const bool fixed = offer_.coin || offer_.callBackFunc;
    setChildWidgetVisible("counter", !fixed);
    setChildWidgetVisible("txtAmount", fixed);
    setCount(offer_.count);

    OwnPlayer& me = OwnPlayer::getInstance();
    watch(me.enteredWorld, [this] { Close(); });
    watch(me.coinsChanged, [this] {
        if (offer_.coin && awaited_ && held() >= *awaited_) finish();
    });
    watch(BackpackData::events().itemGained, [this](const NewItem& item) {
        if (awaited_ && item.id == offer_.product.itemid && item.count >= offer_.count) finish();
    });
}

void ItemConsumeTipsUI::BeforeClose() {
    offer_ = {};
    awaited_.reset();
}

void ItemConsumeTipsUI::setCount(int count) {
    offer_.count = count;
    setText("cntLabel", count);
    setText("txtAmount", amount());
    setText("txtPrice", price());
    setText("txtGold", purse());
    setText("txtCoin", paysBoundGold() ? "用绑定元宝支付" : "用元宝支付");
}

void ItemConsumeTipsUI::buy() {
    if (awaited_ && isAwaited("c2s_sc_buy")) return;
    if (purse() < price()) {
        Close();
        return Purchase::offerRecharge();
    }
    if (offer_.callBackFunc && !offer_.coin && room() < offer_.count) return tell("背包已满，请先整理背包");
    awaited_ = held() + amount();
    if (offer_.coin) {
        NetSendScript("c2s_exchange_money",
                      Value::table({{"from", g_COINS_COIN}, {"to", offer_.coin}, {"count", offer_.count}}));
    } else {
        NetSendScript("c2s_sc_buy", Value::table({{"id", offer_.product.id}, {"count", offer_.count}}));
    }
}

// Goods that spilled into the temporary bag are of no use to the continuation.
void ItemConsumeTipsUI::finish() {
    const Purchase::Continuation then = held() >= *awaited_ ? offer_.callBackFunc : nullptr;
    Close();
    goOnWithTap();
    if (then) then();
}

int64_t ItemConsumeTipsUI::amount() const {
    return offer_.count * (offer_.coin ? PricesConf::perGold(*offer_.coin) : 1);
}

bool ItemConsumeTipsUI::paysBoundGold() const {
    const ItemRow* goods = offer_.coin ? nullptr : ItemsConf::getItemsDataByItemId(offer_.product.itemid);
    return goods && PricesConf::takesBoundGold(*goods) && OwnPlayer::getInstance().mMeInfo.mBindGold >= price();
}

int64_t ItemConsumeTipsUI::purse() const {
    const OwnPlayer& me = OwnPlayer::getInstance();
    return paysBoundGold() ? *me.mMeInfo.mBindGold : me.getSelfGold();
}

// Purchases are tradable, and join such stacks before they take free cells.
int64_t ItemConsumeTipsUI::room() const {
    const int id = offer_.product.itemid, stackLimit = ItemsConf::getItemsDataByItemId(id)->stackMaxNum;
    int64_t room = int64_t{BackpackData::getBackEmptyGridNum()} * stackLimit;
    for (const ItemRecord& stack : BackpackData::GetDataByItemIds({&id, 1})) {
        if (stack.bind == g_NO_BIND_ITEM) room += std::max(stackLimit - stack.count, 0);
    }
    return room;
}

int64_t ItemConsumeTipsUI::held() const {
    if (!offer_.coin) return BackpackData::getCountByItemId(offer_.product.itemid);
    const MeInfo& me = OwnPlayer::getInstance().mMeInfo;
    return offer_.coin == g_COINS_MONEY ? me.mMoney : me.mGoldCoin;
}

}  // namespace vuro
