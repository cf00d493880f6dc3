#include "features/merchant/SHBuyUI.h"

#include "base/Clock.h"
#include "config/items/market/SHItemConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/EditBox.h"
#include "features/bag/parts/ItemSlot.h"
#include "features/numberpad/NumberPad.h"
#include "features/purchase/Purchase.h"
#include "model/player/OwnPlayer.h"
#include "model/tasks/AutoTask.h"
#include "network/NetSend.h"
#include "ui/cells/ItemGrid.h"
#include "ui/list/GridList.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/text/RichMarkup.h"

namespace vuro {
namespace {

constexpr double kErrandCloseSeconds = 0.5;
using SHItemConf::kMostAtOnce;

constexpr float kRowPitch = 76;
constexpr Vec2 kPadOffset{0, 60};

std::vector<const ItemRow*> goodsWhere(const std::function<bool(const SHItemRow&, const ItemRow&)>& test) {
    std::vector<const ItemRow*> goods;
    for (const auto& [id, entry] : SHItemConf::getTbData()) {
        const ItemRow* item = ItemsConf::getItemsDataByItemId(id);
        if (item && SHItemConf::priceOf(id) && test(entry, *item)) goods.push_back(item);
    }
    std::ranges::sort(goods, {}, [](const ItemRow* item) { return SHItemConf::getDataByItemId(item->id)->index; });
    return goods;
}

std::vector<const ItemRow*> goodsOf(int kind) {
    return goodsWhere([kind](const SHItemRow& entry, const ItemRow&) { return entry.type == kind; });
}

int64_t priceOf(const ItemRow& item) { return SHItemConf::priceOf(item.id).value_or(0); }

Ref<Button> makeRow() { return std::dynamic_pointer_cast<Button>(loadLayout("merchant/GoodsRow")); }

}  // namespace

SHBuyUI::SHBuyUI() : Page("SHBuyUI") {
    button("btnSearch", [this] { search(); });
    button("lessBtn", [this] { setCount(count_ - 1); });
    button("addBtn", [this] { setCount(count_ + 1); });
    button("cntBg", [this] { NumberPad::edit(kPadOffset, 1, kMostAtOnce, [this](int count) { setCount(count); }); });
    button("gmItemBtn", [this] { buy(); });
}

void SHBuyUI::AfterCreate() {
    beginShowTime_ = Clock::monotonic();
    asked_ = false;
    goods_.clear();
    get<EditBox>("editSearch").onEdit([this](EditEvent event, bool byKey) {
        if (event == EditEvent::Return && byKey) search();
    });
    const auto kinds = SHItemTypesConf::getTbData();
    auto kind = kinds.begin();
    for (Node* tab : get("kinds").children()) {
        while (kind != kinds.end() && goodsOf(kind->itemType).empty()) ++kind;
        tab->setVisible(kind != kinds.end());
        if (kind == kinds.end()) continue;
        tab->setTag(kind->itemType);
        setText(tab->name(), kind->typeName);
        button(tab->name(), [this, type = kind->itemType] { showKind(type); });
        ++kind;
    }
    Widget& panel = get("listPanel");
    view_ = InitGrid(panel, &goods_, {panel.width(), kRowPitch}, makeRow,
                     [this](Button& row, int index) { fill(row, *goods_[index]); });
    watch(OwnPlayer::getInstance().coinsChanged, [this] { updateMoney(); });
    updateMoney();
    showKind(get("kinds").children().front()->tag());
}

void SHBuyUI::setSelectItem(int itemId) {
    const SHItemRow* entry = SHItemConf::getDataByItemId(itemId);
    if (!Show() || !entry) return;
    showKind(entry->type);
    const auto found = std::ranges::find(goods_, itemId, &ItemRow::id);
    if (found == goods_.end()) return;
    errand_ = itemId;
    select(*found);
    SetMTVContentOffsetByIndex(view_, int(found - goods_.begin()) + 1);
}

void SHBuyUI::showKind(int kind) {
    for (Node* tab : get("kinds").children()) static_cast<Button*>(tab)->setSelected(tab->tag() == kind);
    list(goodsOf(kind));
}

void SHBuyUI::search() {
    const std::string part = get("editSearch").text();
    for (Node* tab : get("kinds").children()) static_cast<Button*>(tab)->setSelected(false);
    list(goodsWhere([&](const SHItemRow&, const ItemRow& item) { return item.name.find(part) != part.npos; }));
}

void SHBuyUI::list(std::vector<const ItemRow*> goods) {
    goods_ = std::move(goods);
    get("txtEmpty").setVisible(goods_.empty());
    select(goods_.empty() ? nullptr : goods_.front());
    view_->jumpToTop();
}

void SHBuyUI::fill(Button& row, const ItemRow& item) {
    row.setName(valueToString("goods", item.id));
    row.setSelected(&item == selected_);
    row.find<Widget>("name")->setText(item.name);
    row.find<Widget>("price")->setText(valueToString(priceOf(item)));
    Node& holder = *row.find("icon");
    holder.removeChildren();
    ItemGrid* cell = holder.add(ItemGrid::createMS(item.iconType, item.quality, holder.size()));
    cell->setIcon(item.id);
    cell->setPosition(holder.size().center());
    onTap(row, [this, &item] { select(&item); });
}

void SHBuyUI::select(const ItemRow* item) {
    selected_ = item;
    setText("txtName", item ? item->name : "");
    std::string desc(item ? item->desc : "");
    if (item && item->use == 1 && item->level > OwnPlayer::getInstance().getSelfLevel())
        desc += valueToString("\n#red", item->level, "级才能使用");
    setText("txtDesc", ToNewRichStr(desc));
    setCount(1);
    view_->Update();
}

void SHBuyUI::setCount(int count) {
    count_ = std::clamp(count, 1, kMostAtOnce);
    setText("cntLabel", count_);
    setText("txtTotal", selected_ ? priceOf(*selected_) * count_ : 0);
}

void SHBuyUI::updateMoney() { setText("txtMoney", OwnPlayer::getInstance().getSelfMoney()); }

void SHBuyUI::buy() {
    if (!selected_) return tell("请先选择要购买的商品");
    asked_ = true;
    const auto send = [request = Value::table({{"id", selected_->id}, {"count", count_}})] {
        NetSendScript("c2s_sh_buy", request);
    };
    const int64_t missing = priceOf(*selected_) * count_ - OwnPlayer::getInstance().getSelfMoney();
    missing > 0 ? Purchase::autoExchangeMoney(missing, send) : send();
}

void SHBuyUI::buyOnce() {
    if (selected_ && !asked_) buy();
}

void SHBuyUI::bought(int itemId, int count) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId);
    if (!item) return;
    TipsLayer::Instance().showNoticeMsg(valueToString("购买了", count, "件", item->name), {.allowDuplicate = true});
    // Not at once: a task that is fulfilled while the shop is open closes it and goes on by itself.
    if (itemId == errand_ && autoTask().doingTaskId) Close(kErrandCloseSeconds);
}

std::optional<TradingHouse::Selection> SHBuyUI::selecItemInfoData() const {
    if (!selected_) return std::nullopt;
    return TradingHouse::Selection{selected_->id, priceOf(*selected_)};
}

double TradingHouse::mBeginShowTime() { return SHBuyUI::getInstance().mBeginShowTime(); }

std::optional<TradingHouse::Selection> TradingHouse::selecItemInfoData() {
    return SHBuyUI::getInstance().selecItemInfoData();
}

void TradingHouse::gmItemBtn() { SHBuyUI::getInstance().buyOnce(); }

}  // namespace vuro
