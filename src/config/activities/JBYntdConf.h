/*
 * A fixed table of three instance kinds, read whole through getData or by number through
 * getByFBType.
 */
#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

// The kinds of the sworn-brother instance.
namespace vuro::JBYntdConf {

struct Row {
    int fbtype;
    std::string_view name, desc;
    int isclose, weight, body;
};

inline constexpr Row kRows[] = {
    {1, "患难真情", "有福同享，有难同当", 0, 1, 129},
    {2, "路见不平", "该出手时就出手（暂未开放）", 1, 2, 1061},
    {3, "风雨同舟", "同舟共济，生死不离（暂未开放）", 1, 3, 1084},
};
// getByFBType looks rows up by number, so the kinds must stay numbered in table order.
static_assert(Table::isNumbered(kRows, &Row::fbtype) && Table::isNumbered(kRows, &Row::weight));

constexpr std::span<const Row> getData() { return kRows; }
constexpr const Row* getByFBType(int kind) { return Table::numbered(kRows, kind); }

}  // namespace vuro::JBYntdConf
