#include "features/rewards/RewardUI.h"

#include <algorithm>

#include "core/constants/NodeTags.h"
#include "core/func/Times.h"
#include "engine/widget/Button.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/offers/LimitedPacks.h"
#include "model/rewards/HubTabs.h"
#include "network/http/JournalHttp.h"
#include "ui/kit/RedCircle.h"
#include "ui/list/GridList.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/OnTap.h"

namespace vuro {

namespace {

using namespace RewardType;

constexpr Node::Tag kRedrawAction = 1;
constexpr std::pair<int, const char*> kTabs[] = {{RewardHub::kRecommendTab, "tabRecommend"},
                                                 {RewardHub::kWelfareTab, "tabWelfare"},
                                                 {RewardHub::kDiscountTab, "tabDiscount"}};
constexpr std::pair<int, const char*> kJournalKeys[] = {
    {mrqdIndex, "每日签到"}, {sclbIndex, "首充按钮（奖励UI里）"},     {qtlbIndex, "7天奖励"},
    {lcjlIndex, "累充按钮"}, {xsthIndex, "限时礼包按钮（奖励UI里）"}, {lotteryIndex, "幸运大抽奖按钮"}};

Node::Tag tagOf(HubKey key) {
    const std::vector<HubEntry>& entries = RewardHub::btnListData();
    return std::ranges::find(entries, key, &HubEntry::key) - entries.begin() + 1 + g_UIChild_AddTag;
}

}  // namespace

RewardUI::RewardUI() : Page("RewardUI") {
    for (const auto& [tab, name] : kTabs) button(name, [this, tab] { switchTab(tab); });
}

void RewardUI::showRewardByType(int type, int64_t dataId) {
    Close();
    if (const HubEntry* entry = RewardHub::findEntry(type, dataId)) wanted_ = entry->key();
    if (type == xsdlIndex) RewardHub::updateAwardTypeRed(type, false, dataId);
    Show();
}

std::optional<Node::Tag> RewardUI::getTagById(int type) const {
    const HubEntry* entry = RewardHub::findEntry(type);
    return entry ? std::optional(tagOf(entry->key())) : std::nullopt;
}

void RewardUI::showSample() {
    const LimitedPack offer{.price = 88,
                            .end = Func::getCurServerTime() + 5000,
                            .items = {{10018, 10}, {627, 5}, {10010}},
                            .tip = "修炼礼包",
                            .discount = "3折"};
    const LimitedPack second{.price = 168,
                             .end = offer.end.value() + 9000,
                             .items = {{627, 10}, {103, 6}, {10075, 200}, {602, 8}},
                             .tip = "灵兽礼包",
                             .discount = "5折"};
    const LimitedPack third{.price = 328,
                            .end = offer.end.value() + 80'000,
                            .items = {{2001, 3}, {10018, 20}, {4007, 5}, {303, 10}},
                            .tip = "神兵礼包",
                            .discount = "6折"};
    LimitedPacks::ProcXRecharge({offer, second, third}, 0, {});
    showRewardByType(xsthIndex, 0);
}

void RewardUI::AfterCreate() {
    createBtnListView();
    RewardHub::Events& hub = RewardHub::events();
    watch(hub.shownChanged, [this] { updateShownPage(); });
    watch(hub.selectionWanted, [this](HubKey key) {
        setSelectBtnIndex(key);
        scrollToSelection();
    });
    watch(hub.changed, [this] {
        if (!bg()->hasActionWithTag(kRedrawAction))
            bg()->after(
                0, [this] { setBtnListView(); }, kRedrawAction);
    });

    std::optional<HubKey> first = std::exchange(wanted_, std::nullopt);
    if (const HubEntry* weekly = RewardHub::findEntry(mBtnIndexWeekly); weekly && !first) first = weekly->key();
    if (!first && !RewardHub::btnListData().empty()) first = RewardHub::btnListData().front().key();
    if (first) setSelectBtnIndex(*first);
    scrollToSelection();
}

void RewardUI::BeforeClose() {
    if (HubPage* page = std::exchange(page_, nullptr)) page->close();
    RewardHub::setShownEntry({});
    listed_.clear();
}

void RewardUI::createBtnListView() {
    btnListView = InitGrid(get("btnListPanel"), &listed_, *get("PanelUnit").detach(),
                           [this](Widget& cell, int index) { createBtnListUnit(cell, listed_[index]); });
}

void RewardUI::createBtnListUnit(Widget& cell, const HubEntry& entry) {
    const HubKey key = entry.key();
    cell.setName(valueToString("btnType", entry.type));
    cell.setTag(tagOf(key));
    cell.find<Widget>("txtBtn")->setText(entry.title);
    Button& face = *cell.find<Button>("btnType");
    face.setSelected(key == RewardHub::shownEntry());
    onTap(face, [this, key] { onListPanelSelected(key); });
    Func::SetRedCircle(&cell, entry.red, {-16, -14});
}

void RewardUI::setBtnListView() {
    listed_ = RewardHub::entriesOfTab(RewardHub::getSelTabIndex());
    btnListView->Update();
    updateSelectTab();
    updateTabRedCircle();
}

void RewardUI::updateSelectTab() {
    for (const auto& [tab, name] : kTabs) {
        Button& face = get<Button>(name);
        const bool selected = tab == RewardHub::getSelTabIndex();
        face.setSelected(selected);
        face.setTouchEnabled(!selected);
    }
}

void RewardUI::updateTabRedCircle() {
    for (const auto& [tab, name] : kTabs) Func::SetRedCircle(&get(name), RewardHub::isTabRed(tab), {2, 6});
}

void RewardUI::scrollToSelection() {
    const auto selected = std::ranges::find(listed_, RewardHub::shownEntry(), &HubEntry::key);
    const int place = selected == listed_.end() ? 1 : int(selected - listed_.begin()) + 1;
    const bool onFirstScreen = float(place) * btnListView->ItemH <= btnListView->height();
    SetMTVContentOffsetByIndex(btnListView, onFirstScreen ? 1 : place);
}

void RewardUI::switchTab(int tab) {
    const std::vector<HubEntry> entries = RewardHub::entriesOfTab(tab);
    if (entries.empty()) return;
    onListPanelSelected(entries.front().key());
    scrollToSelection();
}

void RewardUI::onListPanelSelected(HubKey key) {
    if (!RewardHub::checkAwardTypeByIdx(key.type, key.dataId)) return;
    setSelectBtnIndex(key);
    for (const auto& [type, journalKey] : kJournalKeys) {
        if (type == key.type) JournalHttp::caoZuoKeyLog(journalKey);
    }
}

void RewardUI::setSelectBtnIndex(HubKey key) {
    RewardHub::setShownEntry(key);
    showPage(key);
    if (IsShow()) setBtnListView();
}

void RewardUI::updateShownPage() {
    const HubKey key = *RewardHub::shownEntry();
    if (RewardHub::checkAwardTypeByIdx(key.type, key.dataId)) {
        if (!page_ || !page_->redraw()) showPage(key);
    } else if (RewardHub::btnListData().empty()) {
        Close(0.1);
    } else {
        setSelectBtnIndex(RewardHub::btnListData().front().key());
        scrollToSelection();
    }
}

void RewardUI::showPage(HubKey key) {
    if (page_) page_->close();
    page_ = HubPage::ofType(key.type);
    const bool shown = page_ && page_->open(get("widgetPanel"), key);
    setChildWidgetVisible("emptyPage", !shown);
}

}  // namespace vuro
