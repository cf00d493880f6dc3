/*
 * Fills the detail window of one activity from its config row, looked up by id.
 */
#include "features/activities/ActivityDescUI.h"

#include "config/items/ItemsConf.h"
#include "engine/widget/ScrollView.h"
#include "features/activities/ActivityEntry.h"
#include "features/rewards/parts/RewardCells.h"
#include "model/activities/Activities.h"
#include "ui/text/RichItems.h"

namespace vuro {

void ActivityDescUI::showActivity(int id) {
    // setData writes into the window's widgets, so it runs only after Show has succeeded.
    if (const std::optional<ActivityRow> row = Activities::rowOf(id); row && Show()) setData(*row);
}

void ActivityDescUI::setData(const ActivityRow& row) {
    showActivityIcon(get<ImageView>("iconImg"), row);
    setText("nameLabel", row.name);
    setText("hdsjLabel", row.hdsjTxt);
    setText("rwxsLabel", row.rwxsTxt);
    setText("djxsLabel", row.djxsTxt);
    setText("hyLabel", row.totalHyValue);
    CreateRichItemInScrollView(&get<ScrollView>("descPanel"),
                               valueToString("<color=0XFFF6C8FF>", row.descContent, "</color>"), 0, {5});

    RewardItems rewards;
    for (const int itemId : row.reward) {
        // Ids without an item row are left out; if none is known, the strip gets an empty list.
        if (ItemsConf::getItemsDataByItemId(itemId)) rewards.push_back({.id = itemId});
    }
    showRewardStrip(get("itemPanel"), rewards);
}

}  // namespace vuro
