#pragma once

#include <vector>

#include "config/combat/baby/BabySkillConf.h"
#include "config/items/ItemRecord.h"

// The bag's secret books as the merging pages list them: one record for each book and bind flag, with the sum of the
// counts.
namespace vuro::BookGroups {

std::vector<ItemRecord> getListData();
std::vector<ItemRecord> sample();

const BabyMiJiRow& rowOf(const ItemRecord& group);

}  // namespace vuro::BookGroups
