#pragma once

#include <string_view>

#include "config/Table.h"

// The lines of the guild log. "#p1" to "#p3" stand for an entry's parameters.
namespace vuro::FactionMsgConf {

struct Row {
    int id;
    std::string_view msg;
};

inline constexpr Row data[] = {
    {1, "欢迎#green#p1</color>加入帮派"},
    {2, "#green#p1</color>把#green#p2</color>任命为#coral#p3</color>"},
    {3, "很遗憾，成员#green#p1</color>离开了帮派"},
    {4, "#green#p1</color>因不守帮规，被#green#p2</color>踢出了帮派"},
    {5, "#green#p1</color>祭天花费了#coral#p2</color><img=\"newui/base/goldmin.png\">"},
    {6, "#green#p1</color>捐赠了#coral#p2</color><img=\"newui/base/coinmin.png\">"},
    {7, "#green#p1</color>重置了帮派BOSS，消耗#coral#p2</color>帮派活跃"},
};
static_assert(Table::isNumbered(data));

constexpr const Row* getConf(int id) { return Table::numbered(data, id); }

}  // namespace vuro::FactionMsgConf
