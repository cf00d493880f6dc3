#pragma once

#include "engine/widget/Widget.h"
#include "features/events/ranking/RankEvents.h"

// How the lines of a ranking event are drawn.
namespace vuro {

// `place` counts from 1; without a row the seat is shown as open.
void showRankRow(Widget& unit, int place, const RankRow* row, int category);
void showOwnRank(Widget& panel, const RankRow& own, int category);

// With `medals` the first three show one in place of their band.
void listRankTiers(Node& panel, Widget& pattern, std::vector<RankRewardTier> tiers, bool medals);

}  // namespace vuro
