/*
 * Lists activities that can be swept, lets the player tick some and sends the ticked ones off
 * together. showUIByData() turns progress data into entries_, which the grid draws row by row;
 * taps change the ticks there and redraw the list. The sweep button gathers the ticked sids,
 * clears the ticks and stays disabled until new progress data arrives.
 */
#include "features/sweep/ActivitySaoDangUI.h"

#include <algorithm>
#include <utility>

#include "features/activities/ActivityEntry.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "ui/list/ReusingGrid.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/OnTap.h"
#include "ui/page/WidgetHelpers.h"
#include "world/map/MapClass.h"

namespace vuro {

using SweepConf::kJuniorBoss;
using SweepConf::kSeniorBoss;

ActivitySaoDangUI::ActivitySaoDangUI() : Page("ActivitySaoDangUI") {
    button("yjwcBtn", [this] { yjwcBtn(); });
}

void ActivitySaoDangUI::showUIByData(const Value& progress) {
    if (!progress.isTable()) return;
    const bool opens = !IsShow();
    if (opens && !Show()) return;
    // Filled only after Show(), since AfterCreate() empties the list.
    entries_ = Sweep::entriesOf(Sweep::readProgress(progress));
    for (Sweep::Entry& entry : entries_) {
        // Ticks are preset only when the page opens, for entries with runs left: 3 of 10 is
        // ticked, 1 of 1 isn't. The senior boss also needs the remembered choice. Data that
        // arrives while the page is open leaves everything unticked.
        entry.gou = opens && entry.runs && entry.runs->done < entry.runs->allowed &&
                    (entry.row.sid != kSeniorBoss || Sweep::defFactionBossGaoJi());
    }
    get("yjwcBtn").setTouchEnabled(true);
    drawList();
}

void ActivitySaoDangUI::AfterCreate() {
    entries_.clear();
    // Rows read entries_ by index when they are drawn, so a change shows only after
    // list_->Update().
    list_ = InitGrid(get("listPanel"), &entries_, get("unitPanel"),
                     [this](Widget& row, int index) { drawRow(row, entries_[index]); });
}

void ActivitySaoDangUI::drawList() {
    get("txtEmpty").setVisible(entries_.empty());
    list_->Update();
    list_->jumpToTop();
}

void ActivitySaoDangUI::drawRow(Node& row, const Sweep::Entry& entry) {
    const ActivityRow& activity = *ActivityConf::getDataById(entry.row.id);
    // An entry without run data shows "0/0".
    const Sweep::Runs runs = entry.runs.value_or(Sweep::Runs{});
    row.setName(valueToString("sweep", entry.row.sid));
    showActivityIcon(*row.find<ImageView>("iconImg"), activity);
    showRewardType(*row.find<ImageView>("rTypeImg"), activity);
    SetWidgetText(&row, "nameTxt", entry.row.name);
    SetWidgetText(&row, "countTxt", valueToString(runs.done, "/", runs.allowed));
    for (const char* name : {"descTxt", "countTxt"}) SetChildNodeVisible(&row, name, !entry.isComplete());
    SetChildNodeVisible(&row, "ywcImg", entry.isComplete());
    SetChildNodeVisible(&row, "descBgImg", !entry.isComplete() && !entry.canBeTicked());
    SetChildNodeVisible(&row, "gouBtn", entry.canBeTicked());
    SetChildNodeVisible(&row, "gouImg", entry.gou);
    // The sid is captured rather than the entry, because new data replaces the entries while a
    // row's handler may still be in place.
    onTap(*row.find<Widget>("gouBtn"), [this, sid = entry.row.sid] { toggle(sid); });
}

bool ActivitySaoDangUI::isTicked(int sid) const {
    return std::ranges::any_of(entries_,
                               [sid](const Sweep::Entry& entry) { return entry.row.sid == sid && entry.gou; });
}

void ActivitySaoDangUI::setTicked(int sid, bool ticked) {
    for (Sweep::Entry& entry : entries_) {
        if (entry.row.sid == sid) entry.gou = ticked;
    }
    if (list_) list_->Update();
}

void ActivitySaoDangUI::toggle(int sid) {
    // The senior boss can't be ticked without the junior one, so the junior tick is locked while
    // the senior one is set.
    if (sid == kJuniorBoss && isTicked(kSeniorBoss)) return;
    if (sid == kSeniorBoss && !isTicked(sid)) {
        return TipsLayer::Instance().showWarning("该任务需要花费金币和元宝才能进行，是否继续选择？", [this] {
            // Nothing changes until this callback runs; it then remembers the choice for the next
            // opening and ticks both bosses.
            Sweep::setFactionBossGaoJi(true);
            setTicked(kJuniorBoss, true);
            setTicked(kSeniorBoss, true);
        });
    }
    // Unticking needs no question. It forgets the remembered choice but leaves the junior boss
    // ticked.
    if (sid == kSeniorBoss) Sweep::setFactionBossGaoJi(false);
    setTicked(sid, !isTicked(sid));
}

void ActivitySaoDangUI::yjwcBtn() {
    if (!needsOrdinaryMap()) return;
    // A single item in the temporary backpack is enough to stop here, and the ticks are kept for
    // another try.
    if (!BackpackData::getTempData().empty()) return tell("临时背包快没空间了，请及时清理以防物品丢失");
    std::vector<int> ids;
    for (Sweep::Entry& entry : entries_) {
        // Reads and clears the tick in one go, so the same choice isn't sent twice.
        if (std::exchange(entry.gou, false)) ids.push_back(entry.row.sid);
    }
    if (ids.empty()) return tell("请选择要扫荡的任务！");
    Sweep::sweep(ids);
    get("yjwcBtn").setTouchEnabled(false);
}

void ActivitySaoDangUI::showSample() {
    int& level = OwnPlayer::getInstance().mMeInfo.mLevel;
    level = std::max(level, 50);
    const auto runs = [](int done, int allowed) { return Value::table({{"100", done}, {"101", allowed}}); };
    // Closed first, so that the call below counts as an opening and presets the ticks.
    Close();
    showUIByData(Value::table({{"2", runs(0, 1)}, {"8", runs(3, 10)}, {"9", runs(1, 1)}, {"11", runs(0, 0)}}));
}

}  // namespace vuro
