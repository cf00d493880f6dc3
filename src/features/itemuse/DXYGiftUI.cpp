#include "features/itemuse/DXYGiftUI.h"

#include "config/items/ItemsConf.h"
#include "engine/widget/ScrollView.h"
#include "features/numberpad/NumberPad.h"
#include "model/items/BackpackData.h"
#include "network/NetSend.h"
#include "ui/cells/ItemGrid.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "ui/tips/SourceTip.h"

namespace vuro {
namespace {

using UIManager::callUIFunction;

constexpr float kPressedScale = 0.95f, kRowGap = 6;

std::string_view nameOf(int itemId, std::string_view otherwise = {}) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(itemId);
    return row ? row->name : otherwise;
}

}  // namespace

DXYGiftUI::DXYGiftUI() : Page("DXYGiftUI") {
    button("getBtn", [this] { claim(); });
}

void DXYGiftUI::showUIByData(int64_t oid) {
    if (!Show()) return;
    useItemOid_ = oid;
    NetSendScript("L_C2S_M_62", Value::table({{"item_oid", oid}}));
}

void DXYGiftUI::BeforeClose() {
    useItemOid_ = 0;
    listData_.clear();
}

void DXYGiftUI::setListData(const Value& data) {
    if (!IsShow() || !data.isTable()) return;
    listData_.clear();
    for (const auto& [id, given] : data.entries()) {
        if (!id.maybeInt64() || !given.isTable()) continue;
        Option option{.rewardId = id.toInt64(), .rewardType = given["2"].toInt()};
        for (const Value& entry : given["1"].items())
            option.itemList.push_back({entry[1].toInt(), entry[2].toInt(), entry[3].toInt(1), entry[4].toInt()});
        listData_.push_back(std::move(option));
    }
    std::ranges::sort(listData_, {}, &Option::rewardId);

    ScrollView& list = get<ScrollView>("listPanel");
    list.content().removeChildren();
    const float height = float(listData_.size()) * (get("unitPanel").height() + kRowGap) - kRowGap;
    list.setInnerSize({list.width(), std::max(list.height(), height)});
    for (size_t index = 0; index < listData_.size(); ++index) addRow(index);
    list.jumpToTop();
    tick(0);
    if (listData_.empty()) return setText("descLabel", "");
    const int drawn = listData_.front().rewardType;
    setText("descLabel", drawn == 0 ? "（获得所选全部奖励）" : valueToString("（从所选奖励中抽取", drawn, "个）"));
}

void DXYGiftUI::addRow(size_t index) {
    ScrollView& list = get<ScrollView>("listPanel");
    Widget& row = *list.content().add(shownCopy(get("unitPanel")), 0, valueToString("option", index + 1));
    row.setTag(Node::Tag(index));
    row.setPosition(0, list.innerSize().height - row.height() - float(index) * (row.height() + kRowGap));
    row.onClick([this, index] { tick(index); });

    ScrollView& strip = *row.find<ScrollView>("itemPanel");
    const std::vector<Reward>& rewards = listData_[index].itemList;
    const float pitch = get("unitItemPanel").width();
    strip.setInnerSize({std::max(strip.width(), pitch * float(rewards.size())), strip.height()});
    strip.setSwallowTouches(false);
    for (size_t i = 0; i < rewards.size(); ++i) addReward(strip.content(), rewards[i], pitch * float(i));
}

void DXYGiftUI::addReward(Node& strip, const Reward& reward, float x) {
    Widget& unit = *strip.add(shownCopy(get("unitItemPanel")), 0, valueToString("reward", reward.id));
    unit.setPosition(x, 0);
    unit.find<Widget>("itemNameTxt")->setText(nameOf(reward.id));
    Widget& holder = *unit.find<Widget>("itemBg");
    ItemGrid* cell = holder.add(Func::createItemGridByItemidAndCount(reward.id, reward.count, true));
    cell->setSize(holder.size());
    cell->setPosition(holder.size().center());
    cell->setSpecialBox(reward.quality);
    cell->setBind(reward.bind);
    cell->setTouchEnabled(false);
    holder.onTouch([cell, reward](Widget& touched, TouchPhase phase) {
        if (phase != TouchPhase::Moved) cell->setScale(phase == TouchPhase::Began ? kPressedScale : 1);
        if (phase != TouchPhase::Ended) return;
        SourceTip{.itemId = reward.id,
                  .tipsType = g_ITEM_TIPS_NO_BUTTON_TYPE,
                  .bind = reward.bind,
                  .quality = reward.quality,
                  .place = touched.touchEndPoint()}
            .show();
    });
}

void DXYGiftUI::tick(size_t index) {
    selectedIndex_ = index;
    for (Node* row : get<ScrollView>("listPanel").content().children())
        row->find("gouImg")->setVisible(row->tag() == Node::Tag(index));
}

std::string DXYGiftUI::promptFor(const Option& option, int giftId) const {
    std::string names;
    for (const Reward& reward : option.itemList) names += valueToString("【", nameOf(reward.id), "】");
    const bool allKnown = std::ranges::all_of(option.itemList, ItemsConf::getItemsDataByItemId, &Reward::id);
    const std::string_view gift = nameOf(giftId, "道具");
    if (allKnown && !names.empty()) return valueToString("请选择你需要兑换为", names, "的", gift, "数量。");
    return valueToString("请选择你需要兑换的", gift, "数量。");
}

void DXYGiftUI::claim() {
    if (listData_.empty()) return tell("请选择一种奖励");
    const Option& option = listData_[selectedIndex_];
    const auto send = [oid = useItemOid_, id = option.rewardId](std::optional<int> count) {
        NetSendScript("L_C2S_M_61", Value::table({{"item_oid", oid}, {"rand_id", id}, {"count", count}}));
    };
    const ItemRecord* gift = BackpackData::getItemDataByOid(useItemOid_);
    gift && gift->count >= 2 ? NumberPad::showInput(promptFor(option, gift->id), 1, gift->count, send)
                             : send(std::nullopt);
    Close();
}

void DXYGiftUI::showSample() {
    Show();
    const auto option = [](int first, int second) {
        return Value::table({{"1", Value::list({Value::list({first, 0, 5}), Value::list({second, 1, 1, 2})})}});
    };
    setListData(Value::table({{"1", option(301, 302)}, {"2", option(602, 605)}, {"3", option(106, 103)}}));
}

}  // namespace vuro
