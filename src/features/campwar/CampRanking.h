#pragma once

#include "engine/widget/ScrollView.h"
#include "features/campwar/CampWar.h"

namespace vuro {

// Fills the panel anew with copies of `unit`.
ScrollView& showCampRanking(Node& panel, Widget& unit, std::vector<CampRankRow> rows);

Value sampleCampRanks();

}  // namespace vuro
