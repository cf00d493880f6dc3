#pragma once

#include <string_view>

#include "config/Table.h"

// The cards of the wedding's card-flip game.
namespace vuro::JieHunFanPaiConf {

struct Row {
    int id;
    std::string_view desc;  // the character's name
    int shape;
};

inline constexpr Row data[] = {
    {1, "小米", 1007},        {2, "李师师", 165}, {3, "花荣", 104},      {4, "公孙胜", 140},     {5, "林冲", 141},
    {6, "武松", 102},         {7, "吴用", 130},   {8, "宋江", 157},      {9, "燕青", 106},       {10, "寨花", 112},
    {11, "星秀村村长", 1004}, {12, "杨志", 154},  {13, "索超", 158},     {14, "柴进", 151},      {15, "晁盖", 152},
    {16, "关胜", 153},        {17, "朱贵", 1047}, {18, "地狱使者", 118}, {19, "历练使者", 1067}, {20, "王教头", 117},
};
static_assert(Table::isNumbered(data));

constexpr const Row* getInfo(int id) { return Table::numbered(data, id); }

}  // namespace vuro::JieHunFanPaiConf
