#include "features/gifts/menu/GiftListWindows.h"

#include <algorithm>

#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "features/rewards/gifts/SevenDaysPage.h"
#include "features/rewards/parts/ClaimButton.h"
#include "features/rewards/parts/RewardCells.h"
#include "model/rewards/GiftStates.h"
#include "ui/list/GridList.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr size_t kCellsPerLine = 7;

const std::vector<LevelGiftsConf::Row> kLevels(LevelGiftsConf::getDataTb().begin(), LevelGiftsConf::getDataTb().end());
const std::vector<SevenDaysGiftsConf::Row> kDays(SevenDaysGiftsConf::getData().begin(),
                                                 SevenDaysGiftsConf::getData().end());

template <class Row>
TableViewWrap* listRows(Node& panel, const char* layout, const std::vector<Row>& rows,
                        void (*fill)(Widget&, const Row&)) {
    const Ref<Widget> pattern = loadLayout(layout);
    if (!pattern) throw std::runtime_error(valueToString("no layout ", layout));
    pattern->find<Widget>("bgImg")->onTouch([](Widget& ground, TouchPhase phase) {
        const bool held = phase == TouchPhase::Began || phase == TouchPhase::Moved;
        static_cast<ImageView&>(ground).load(held ? "newui/base/ban13_01.png" : "newui/base/ban13.png");
    });
    return InitGrid(panel, &rows, *pattern, [&rows, fill](Widget& unit, int index) { fill(unit, rows[index]); });
}

template <class Row>
void drawRows(TableViewWrap* list, const std::vector<Row>& rows, ClaimState (*stateOf)(const Row&)) {
    list->Update();
    const auto first = std::ranges::find(rows, ClaimState::Claimable, stateOf);
    SetMTVContentOffsetByIndex(list, first == rows.end() ? 1 : int(first - rows.begin()) + 1);
}

ClaimState stateOfLevel(const LevelGiftsConf::Row& gift) { return levelGiftsData().stateOf(gift.key); }
ClaimState stateOfDay(const SevenDaysGiftsConf::Row& gift) { return sevenDaysData().stateOf(gift.day); }

void showClaimable(const Widget& unit, ClaimState state, std::function<void()> claim) {
    Widget& button = *unit.find<Widget>("lqBtn");
    showClaimButton(button, unit.find("ylqImg"), state, std::move(claim));
    button.setVisible(state == ClaimState::Claimable);
}

void fillLevel(Widget& unit, const LevelGiftsConf::Row& gift) {
    unit.setName(valueToString(gift.key));
    unit.find<Widget>("titleLabel")->setText(std::string(gift.title));
    unit.find<Widget>("conditionLabel")->setText(std::string(gift.condition));
    const RewardItems items = ownGiftItems(gift.items);
    const auto lineEnd = items.begin() + std::ptrdiff_t(std::min(items.size(), kCellsPerLine));
    Node &upper = *unit.find("itemPanel"), &lower = *unit.find("itemPanel2");
    showRewardStrip(upper, {items.begin(), lineEnd});
    showRewardStrip(lower, {lineEnd, items.end()});
    const float middle = (unit.height() - upper.height()) / 2;
    upper.setPosition(upper.position().x, lineEnd == items.end() ? middle : 2 * middle - lower.position().y);
    showClaimable(unit, stateOfLevel(gift), [level = gift.key] { LevelGiftsData::claim(level); });
}

void lqBtnClick(int day) {
    cclogex(valueToString("点击opBtn按钮索引 _day = ", day));
    claimSevenDaysGift(day);
}

void fillDay(Widget& unit, const SevenDaysGiftsConf::Row& gift) {
    unit.setName(valueToString("day", gift.day));
    unit.setTag(gift.day);
    ImageView& picture = *unit.find<ImageView>("dayImg");
    if (!picture.load(valueToString("newui/award/text_day", gift.day, ".png"))) picture.load("res/skillIcon/0.png");
    unit.find<Widget>("descLabel")->setText(gift.desc);

    RewardItems items;
    for (const GiftItem& item : gift.items) {
        if (ItemsConf::getItemsDataByItemId(item.id)) items.push_back({item.id, item.count});
    }
    showRewardStrip(*unit.find("itemPanel"), items);
    showClaimable(unit, stateOfDay(gift), [day = gift.day] { lqBtnClick(day); });
}

void csSevenDaysGiftsUIData() {
    Value days = Value::table();
    for (const SevenDaysGiftsConf::Row& row : kDays)
        days.set(valueToString(row.day), Value::table({{"canget", 1}, {"award", int(row.day < kDays.back().day)}}));
    sevenDaysData().set(days);
}

}  // namespace

void LevelGiftsUI::AfterCreate() {
    TableViewWrap* const list = listRows(get("listPanel"), "LevelGiftsUnit", kLevels, fillLevel);
    watch(levelGiftsData().changed, [list] { drawRows(list, kLevels, stateOfLevel); });
    drawRows(list, kLevels, stateOfLevel);
}

void SevenDaysGiftsUI::showSample() {
    csSevenDaysGiftsUIData();
    Show();
}

void SevenDaysGiftsUI::AfterCreate() {
    listView = listRows(get("listPanel"), "SevenDaysGiftsUnit", kDays, fillDay);
    watch(sevenDaysData().changed, [this] { setListView(); });
    setListView();
}

void SevenDaysGiftsUI::setListView() const { drawRows(listView, kDays, stateOfDay); }

}  // namespace vuro
