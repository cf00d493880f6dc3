#pragma once

#include "config/activities/ActivityConf.h"
#include "engine/widget/ImageView.h"

namespace vuro {

// Fills a copy of the layout "ActivityEntry", whatever it showed before. Its touches are the caller's.
void drawActivityEntry(Node& entry, const ActivityRow& row, bool recommended);

void showActivityIcon(ImageView& image, const ActivityRow& row);
void showRewardType(ImageView& image, const ActivityRow& row);  // hidden where there is no such picture

}  // namespace vuro
