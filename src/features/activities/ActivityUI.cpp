#include "features/activities/ActivityUI.h"

#include <algorithm>

#include "features/activities/ActivityBadge.h"
#include "features/activities/ActivityDescUI.h"
#include "features/activities/ActivityEntry.h"
#include "features/activities/ActivityOpenListUI.h"
#include "features/activities/Joining.h"
#include "features/guide/Guide.h"
#include "features/rewards/parts/ClaimButton.h"
#include "model/activities/Activities.h"
#include "model/player/OwnPlayer.h"
#include "network/http/JournalHttp.h"
#include "ui/cells/ItemGrid.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/SmallHelpers.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/page/OnTap.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/tips/tips.h"
#include "ui/tips/units/InfoTips.h"

namespace vuro {

namespace {

using Activities::lqhyjlTb;

constexpr float kLivenessOfFullBar = 120;
constexpr float kEntryGap = 4;

std::string slotName(size_t place) { return valueToString("itemPanel_", place + 1); }

void addClaimMark(Node& box) {
    Node* mark = box.add(make<Node>(box.size()), 1, std::string("effectWidget"));
    particleEffect::runParticleRect(mark, 1, Rect({}, box.size()), 150, true, 0, 2);
    Func::AddRedCircle(mark, {12, 12});
}

}  // namespace

void showCalendarTabs(const Node& page, std::string_view current) {
    for (const std::string_view tab : {"rchdBtn", "jjkqBtn", "hdzlTabBtn"})
        setTabBtnStatusFnt(page.find<Widget>(tab), "btnTxt", tab == current);
    Func::SetRedCircle(page.find("rchdBtn"), ActivityBadge::isRedCircle());
}

ActivityUI::ActivityUI() : Page("ActivityUI") {
    button("rchdBtn", [this] { rchdBtn(); });
    button("jjkqBtn", [this] { jjkqBtn(); });
    button("hdzlTabBtn", [] { ActivityOpenListUI::getInstance().Show(); });
    button("sdBtn", [] { Activities::askData(); });
}

void ActivityUI::AfterCreate() {
    showsToday_ = true;
    lists_ = {};
    listView = makeList("listPanel", "unitPanel", lists_.curListData);
    xsListView = makeList("xsListPanel", "unitPanel_2", lists_.xsListData);
    changeListType();
    setHyPro();
    showRewardItem();
    setHyjlStatus();

    Activities::Events& events = Activities::events();
    watch(events.listsChanged, [this] { changeListType(); });
    watch(events.livenessChanged, [this](int, int) {
        setHyPro();
        setHyjlStatus();
    });
    watch(events.claimsChanged, [this] { setHyjlStatus(); });
    watch(ActivityBadge::updated, [this] { Func::SetRedCircle(&get("rchdBtn"), ActivityBadge::isRedCircle()); });

    askForAll();
    JournalHttp::caoZuoLog(Value::table({{"caozuo", "活动图标UI"}}));
    Guide::RemoveEffect();
}

void ActivityUI::askForAll() {
    Activities::c2s_getDailyEventList();
    if (!showsToday_) Activities::c2s_getWellOpenEventList();
    Activities::c2s_getLiveness();
    Activities::c2s_getLivenessRewardLog();
}

void ActivityUI::rchdBtn() {
    turnTo(true);
    Activities::c2s_getDailyEventList();
    Activities::c2s_getEventList();
}

void ActivityUI::jjkqBtn() {
    turnTo(false);
    Activities::c2s_getWellOpenEventList();
}

void ActivityUI::turnTo(bool today) {
    showsToday_ = today;
    changeListType();
    for (TableViewWrap* list : {listView.get(), xsListView.get()}) list->jumpToTop();
}

TableViewWrap* ActivityUI::makeList(std::string_view panel, std::string_view pattern, std::vector<int>& ids) {
    const Widget& unit = get(pattern);
    return InitNodeGrid(get(panel), &ids, {unit.width() + kEntryGap, unit.height() + kEntryGap}, copiesOf(unit),
                        [this, &ids](Node& entry, int index) { fillEntry(entry, ids[index]); });
}

void ActivityUI::fillEntry(Node& entry, int id) {
    const std::optional<ActivityRow> row = Activities::rowOf(id);
    if (!row) return entry.setVisible(false);
    drawActivityEntry(entry, *row, id == lists_.tuiJianId);
    entry.find<Widget>("bgImg_1")->onClick([id] { ActivityDescUI::getInstance().showActivity(id); });
    onTap(*entry.find<Widget>("cjBtn"), [this, id] { cjBtnClick(id); });
}

void ActivityUI::changeListType() {
    showCalendarTabs(*bg(), showsToday_ ? "rchdBtn" : "jjkqBtn");
    lists_ = showsToday_ ? ActivityLists::ofToday() : ActivityLists::comingSoon();
    get("txtNoDaily").setVisible(lists_.curListData.empty());
    get("txtNoTimed").setVisible(lists_.xsListData.empty());
    listView->Update();
    xsListView->Update();
}

void ActivityUI::cjBtnClick(int id) {
    const std::optional<ActivityRow> row = Activities::rowOf(id);
    if (!row) return tell("活动配置错误");
    if (row->type == ActivityRow::kTimed) Activities::setOpFlag();
    if (goToActivity(*row)) Close();
}

void ActivityUI::setHyPro() {
    const float share = std::clamp(static_cast<float>(Activities::hyTotal()) / kLivenessOfFullBar, 0.f, 1.f);
    Widget& filled = get("proPanel");
    filled.setSize({get("proBg").width() * share, filled.height()});
    get("quan").setX(filled.position().x + filled.width());
    setText("hydTxt", Activities::hyTotal());
}

void ActivityUI::showRewardItem() {
    for (size_t place = 0; const int itemId : ActivityConf::livenessChests().reward) {
        Widget& slot = get(slotName(place));
        const int step = lqhyjlTb.at(place++);
        slot.onClick([&slot, itemId] { tips::show<TaskTip>(slot.touchEndPoint(), TaskTip::Data{.itemid = itemId}); });

        Widget& box = *slot.add(shownCopy(get("unitItemPanel")), 0, std::to_string(place));
        box.setPosition({});
        box.onClick([step] {
            if (Activities::isClaimable(step)) Activities::c2s_getLivenessReward(step);
        });
        ItemGrid& cell = *box.find("item")->add(Func::createItemGridByItemidAndCount(itemId, 1));
        cell.setGridSize(box.width(), box.width());
        cell.setPosition(box.size().center());
        cell.setItemTouchEnabled(false);
    }
}

void ActivityUI::setHyjlStatus() {
    for (size_t place = 0; place < lqhyjlTb.size(); ++place) {
        Widget& box = *get(slotName(place)).child<Widget>(std::to_string(place + 1));
        const int step = lqhyjlTb[place];
        for (const char* mark : {"maskImg", "hydYlqImg"}) SetChildNodeVisible(&box, mark, Activities::isClaimed(step));
        box.setTouchEnabled(Activities::isClaimable(step));
        box.removeChild("effectWidget");
        if (Activities::isClaimable(step)) addClaimMark(box);
    }
}

void ActivityUI::showSample() {
    int& level = OwnPlayer::getInstance().mMeInfo.mLevel;
    level = std::max(level, 50);
    Activities::setDailyList({{1001, {.count = 7, .ln = 7}},
                              {1005, {.count = 5, .ln = 15}},
                              {1009, {}},
                              {1010, {}},
                              {1016, {.count = 3, .ln = 3}},
                              {1017, {}},
                              {2022, {}}});
    Activities::setTimedList(
        {{2001, {.status = ev_status_1}}, {2003, {.status = ev_status_6}}, {2012, {.status = ev_status_6}}});
    Activities::addClaims({20});
    Activities::setLiveness(45);
    Show();
}

}  // namespace vuro
