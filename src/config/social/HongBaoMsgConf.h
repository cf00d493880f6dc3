#pragma once

#include <iterator>
#include <string_view>

#include "config/Table.h"
#include "core/func/Numbers.h"

// Thanks for a red packet.
namespace vuro::HongBaoMsgConf {

struct Row {
    int index;
    std::string_view msg;
};

inline constexpr Row data[] = {
    {1, "多谢大侠，祝你财源广进！"}, {2, "好人一生平安！"},       {3, "今晚的酒钱有着落了！"},
    {4, "仗义疏财，真乃及时雨！"},   {5, "红包虽小，情义千斤。"}, {6, "手快有，手慢无，多谢多谢！"},
    {7, "沾沾喜气，大吉大利！"},     {8, "这份情我记下了！"},     {9, "老板大气，再来一个！"},
    {10, "青山不改，改日我请！"},
};
static_assert(Table::isNumbered(data, &Row::index));

constexpr const Row* getInfo(int position) { return Table::numbered(data, position); }
inline const Row& getRandom() { return *getInfo(Func::mathRandom(1, std::ssize(data))); }

}  // namespace vuro::HongBaoMsgConf
