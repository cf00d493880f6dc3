/*
 * Lists the activities that yield an item and takes the player to the one tapped. AfterCreate
 * empties the list and builds the rows over it, then initData or showSample adds entries and
 * updates the rows. A tap closes this page and the donation page before following the activity's
 * link.
 */
#include "features/guild/welfare/FactionItemGet.h"

#include "config/activities/ActivityConf.h"
#include "config/items/ItemsConf.h"
#include "model/links/Links.h"
#include "ui/cells/CellImages.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {

constexpr int kAnyWay = 1;  // the picture for an activity that has no item's

void FactionItemGet::AfterCreate() {
    AddMask(false, 0);
    // The page is used again for other items, and initData only appends. This is why Show has to
    // come before it.
    entries_.clear();
    rows_.build(get("PanelInfo"), &entries_, [this](Button& row, int index) {
        const ActivityRow& activity = *entries_[index];
        // The activity's icon is an item id; the picture's number comes from that item.
        const ItemRow* item = ItemsConf::getItemsDataByItemId(Value(activity.icon).toInt());
        loadNumbered(*row.find<ImageView>("iconImg"), "itemsIcon/", item ? item->icon : kAnyWay, kAnyWay);
        row.setTag(activity.id);
        setFitted(row, "txtName", activity.name);
        row.onClick([this, index] { SetSelectIndex(index); });
    });
}

void FactionItemGet::initData(int itemId) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(itemId);
    if (!item) return;
    for (const int place : item->chapter) {
        // Places above kFirstStageId are not looked up as activities, and ids without an activity
        // are left out.
        const ActivityRow* activity = place > ItemsConf::kFirstStageId ? nullptr : ActivityConf::getDataById(place);
        if (activity) entries_.push_back(activity);
    }
    rows_.update();
}

void FactionItemGet::SetSelectIndex(int index) {
    const std::string_view url = entries_[index]->dumpUrl;
    // An activity without a link does nothing when tapped, and needsNoFight can hold back the
    // jump; the page then stays open.
    if (url.empty() || !needsNoFight()) return;
    Close();
    UIManager::closeUI("FactionContribute");
    FuncKey::goTo(url);
}

void FactionItemGet::showSample() {
    Show();
    for (const ActivityRow& activity : ActivityConf::data()) {
        if (activity.factionFlag != 0) entries_.push_back(&activity);
    }
    rows_.update();
}

}  // namespace vuro
