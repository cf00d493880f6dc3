/*
 * Fills the small information panels: widgets are looked up by name in the tip's layout and given
 * values from the config tables, the player's data or a text handed to the constructor. The item
 * and monster tips take their subject either at construction, in which case the set-up passes it
 * to update(), or later through update() itself. The mission hints share one placing rule, which
 * moves them to the other side of the point near the screen's edge. No timers run here, so a panel
 * shows the state of its last filling.
 */
#include "ui/tips/units/InfoTips.h"

#include <algorithm>
#include <stdexcept>

#include "base/Log.h"
#include "config/items/ItemUses.h"
#include "config/shop/EnergyConf.h"
#include "config/shop/VipConf.h"
#include "core/constants/Missions.h"
#include "core/constants/Screen.h"
#include "core/func/Times.h"
#include "core/state/ServerClock.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Label.h"
#include "engine/widget/ScrollView.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "ui/cells/ItemGrid.h"
#include "ui/cells/MonsterGrid.h"
#include "ui/page/uisys.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

constexpr double kSecondsPerEnergy = EnergyConf::secondsAPoint;

}  // namespace

void TaskTip::initView() {
    // Without data the layout stays as it is until someone calls update().
    if (data_) update(*data_);
}

void TaskTip::update(const Data& data) {
    // The layout holds the cell and item_ only refers to it. Without this removal a second update
    // would stack another cell on the same spot.
    if (item_) item_->remove();
    cclogex("TaskTip itemid:", data.itemid);
    const ItemRow* row = ItemsConf::getItemsDataByItemId(data.itemid);
    if (!row) throw std::invalid_argument(valueToString("no item ", data.itemid));
    const int64_t owned = BackpackData::getCountByItemId(data.itemid);

    setChildText("name", row->name);
    setChildText("needLevel", valueToString("需要等级:", row->level, "级"));
    // A required level of 0 and an owned count of 0 are hidden instead of being shown as zeros.
    setChildVisible("needLevel", row->level != 0);
    setChildText("count", valueToString("拥有:", owned, "件"));
    setChildVisible("count", owned != 0);
    setChildText("money", row->offerPrice);

    std::string description = valueToString("<20|00>", whatFor(*row));
    if (!row->propertyDesc.empty()) description += valueToString("<br>", row->propertyDesc);
    if (data.day) description += valueToString("<br>本月第", *data.day, "次签到可领取此奖励");
    SetScrollViewRichText(&get<ScrollView>("desSv"), description);

    ItemGrid& cell = *uilayout()->add(ItemGrid::createMS(row->iconType, row->quality));
    cell.setIcon(data.itemid);
    if (data.itemQuality) cell.setSpecialBox(*data.itemQuality);
    cell.setPosition(55, 205);
    item_ = &cell;
}

void MonTip::initView() {
    if (monid_) update(*monid_);
}

void MonTip::update(int monid) {
    // As in TaskTip, the cell of the previous monster has to go before a new one takes its place.
    if (mon_) mon_->remove();
    cclogex("MonTip monid:", monid);
    const MonsterRow* row = MonsterEntryConf::getDataById(monid);
    if (!row) throw std::invalid_argument(valueToString("no monster ", monid));
    setChildText("name", row->name);
    setChildText("level", valueToString("LV.", row->level));
    setChildText("des", row->monDesc);
    mon_ = uilayout()->add(MonsterGrid::create(monid));
    mon_->setPosition(95, 165);
}

// Must be called by whoever opens the tip, since the class has no initView() of its own that would
// do it.
void VitalityTips::initDataView() {
    const auto now = static_cast<double>(Func::getCurServerTime());
    const std::tm time = Clock::localTime(now);
    setChildText("currTime", valueToString(time.tm_hour, ":", time.tm_min, ":", time.tm_sec));
    const OwnPlayer& me = OwnPlayer::getInstance();
    const int allowed = VipConf::getBuyPower(me.mMeInfo.mVip);
    setChildText("buyTime", valueToString(me.getSelfEnergyBuyCount(), "/", allowed));

    // Can be negative when the player has more energy than the maximum; that counts as full too.
    const double missing = double(me.maxVitality()) - me.getSelfEnergy();
    const bool full = missing <= 0;
    const auto lastUpdate = double(me.getSelfEnergyLastUpdate());
    // Time left until the next point. The clamp keeps it between zero and one whole period even if
    // the last update lies long ago or, by the clock used here, in the future.
    const double next = std::clamp(lastUpdate + kSecondsPerEnergy - now, 0., kSecondsPerEnergy);
    setChildText("nextTime", Func::second2Src(full ? 0 : next));
    // The next point takes only the rest of its period, the others a whole one. If a point took
    // 300 s, 3 were missing and 40 s were left, this would be 2 * 300 + 40 = 640 s.
    setChildText("costTime", Func::second2Src(full ? 0 : (missing - 1) * kSecondsPerEnergy + next));
    // Full energy swaps the countdown rows for one notice, and the background shrinks to match.
    for (const char* name : {"Label3", "Label4", "Label5", "nextTime", "costTime", "interval"})
        get(name).setVisible(!full);
    get("full").setVisible(full);
    get("bg").setSize({260, full ? 100.f : 160.f});
}

void TipsContent::initView() {
    constexpr float kMargin = 5;
    Widget& label = get("label");
    // The text has to be set before the sizes are read, because everything below is derived from
    // the label: one of 100 by 20 gives a layout and background of 110 by 30.
    label.setText(text_);
    cclogex("content size:", label.width(), ":", label.height());
    uilayout()->setSize({label.width() + 2 * kMargin, label.height() + 2 * kMargin});
    get("bg").setSize(uilayout()->size());
    // Done last, as the centre depends on the new layout size.
    for (Node* part : uilayout()->children()) part->setPosition(uilayout()->size().center());
}

void TipsContent::setColor(Color color) { get<Label>("label").setColor(color); }

TipsErrorLog::TipsErrorLog(std::string text) : BaseTip("TipsErrorLog"), text_(std::move(text)) {
    handler["close"] = [] { tips::close(); };
}

// Puts the new line before the present text, so "b" added to "a" reads "b", then "a".
void TipsErrorLog::addText(std::string_view line) { setChildText("txt", valueToString(line, "\n", get("txt").text())); }

// Only logs, so calling it leaves the tip standing. The button's handler calls tips::close()
// directly instead.
void TipsErrorLog::close() { cclog("TipsErrorLog:close============="); }

void MissionHint::initData(float x, float y) {
    const Size size = uilayout()->size();
    // Each axis is decided on its own. With a width of 200 and x = 100 the hint starts at 105;
    // where x + 200 would pass the base width it starts at x - 205, left of the point.
    uilayout()->setPosition(x + size.width > g_BASE_WIDTH ? x - size.width - 5 : x + 5,
                            y + size.height > g_BASE_HEIGHT ? y - size.height - 5 : y + 5);
}

void MissionTips::initView() {
    const std::string text = valueToString("<color=0XFF0000>完成剧情任务</color><color=0XFDCB00FF>", taskName_,
                                           "</color><color=0XFF0000>后开放挑战！</color>");
    RichText2& item = *get("msgPanel").add(CreateRichItem(220, 0, ToNewRichStr(text, allFaces()), {5}));
    item.setDefaultFontColor(styleColor("ink"));
    item.formatText();
    // Texts lower than 100 are lifted so that they end at the same height: 40 high gives y = 60,
    // while 130 high gives 0.
    item.setPosition(0, std::max(item.height(), 100.f) - item.height());
}

void MissionHideBossTips::initView() {
    // For another index both panels keep the visibility that the layout gives them.
    if (missionIndex_ != g_MISSION_INDEX_NORMAL && missionIndex_ != g_MISSION_INDEX_ELITE) return;
    setChildVisible("panel_1", missionIndex_ == g_MISSION_INDEX_NORMAL);
    setChildVisible("panel_2", missionIndex_ == g_MISSION_INDEX_ELITE);
}

}  // namespace vuro
