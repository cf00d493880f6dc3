#pragma once

#include <span>

#include "config/Table.h"

// The rewards of the cross-server brawl: five steps of sixteen.
namespace vuro::DLDRewardConf {

struct Row {
    int index, itemid, step;
};

inline constexpr auto data = Table::make<80>([](int i) { return Row{i + 1, 60663 + i, 1 + i / 16}; });

constexpr std::span<const Row> getData() { return data; }
constexpr std::span<const Row> getDataByStep(int step) { return Table::findAll(data, step, &Row::step); }

}  // namespace vuro::DLDRewardConf
