#pragma once

#include <optional>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

// The level that the whole server has reached, and the bonuses of those who are behind or ahead of it.
namespace vuro::GameData {

// Column 1 is the greatest lead over the world level that the row holds for.
using BonusRow = std::vector<std::optional<double>>;

void SetWorldDataInfo(const Value& record);
void Reset();
Signal<>& worldChanged();

int GetWorldLevel();
int GetWorldMaxLevel();
int GetWorldMaxAdd();
const std::vector<BonusRow>& GetWorldInfo();
double GetWorldIndex(int column);  // from 1, for the own level; 100 where no bonus applies

}  // namespace vuro::GameData
