/*
 * Describes a wing by id, name and body and offers the whole list or a single row by id, all
 * usable while compiling.
 */
#pragma once

#include <array>
#include <span>
#include <string_view>

#include "config/Table.h"

namespace vuro {

struct WingRow {
    int id = 0;
    std::string_view name;
    std::array<int, 1> body{};  // a model, or a frame animation
};

namespace WingConf {

// A new row goes in order of id, which the assertion below checks; its body is a separate number,
// as in 2 and 1000730.
inline constexpr WingRow kWings[] = {
    {1, "白羽翼", {1000700}}, {2, "凤凰翼", {1000730}},  {3, "彩蝶翼", {1000760}}, {4, "青鸾翼", {1000774}},
    {5, "夜影翼", {1000775}}, {6, "霜华翼", {1000776}},  {7, "流霞翼", {1000777}}, {8, "金鹏翼", {1000778}},
    {9, "苍龙翼", {1000779}}, {10, "星河翼", {1000780}}, {11, "光翼", {50001}},
};
static_assert(Table::isSorted(kWings));

constexpr std::span<const WingRow> getData() { return kWings; }
constexpr const WingRow* getDataById(int id) { return Table::find(kWings, id); }

}  // namespace WingConf

}  // namespace vuro
