/*
 * Lists the benefits of two cards and picks those that one card gives. A benefit whose terms
 * differ between the cards has a row for each, and one they share has a single row marked
 * kBothCards.
 */
#pragma once

#include <string_view>
#include <vector>

#include "config/Table.h"

// The benefits of the two privilege cards.
namespace vuro::CardDescConf {

inline constexpr int kBothCards = 0;

struct Row {
    int index;
    int mtype;  // the card: 1 the lesser, 2 the greater
    std::string_view name, desc;
};

inline constexpr Row data[] = {
    {1, 2, "每日奖励", "可领取的35绑定元宝"},
    {2, 2, "每周奖励", "可领取的120绑定元宝"},
    {3, 1, "经验加成", "经验+5%（除魔，星将，夺宝，野外，斩将曜穹）"},
    {4, 2, "经验加成", "经验+10%（除魔，星将，夺宝，野外，斩将曜穹）"},
    {5, 1, "技能潜修", "每次潜修技能点增加50%，最长持续12小时"},
    {6, 2, "技能潜修", "每次潜修技能点增加100%，最长持续24小时"},
    {7, kBothCards, "聊天气泡", "个性聊天气泡"},
    {8, kBothCards, "商城限购", "商城每日限购的数量提高"},
    {11, 1, "每日奖励", "可领取的30绑定元宝"},
    {12, 1, "每周奖励", "可领取的100绑定元宝"},
    {13, 2, "免排队", "进爆满的服务器时不用排队"},
    {14, 2, "降妖除魔", "降妖除魔做队长时，自动接下一轮任务"},
    {15, 1, "离线经验", "离线经验时长延长为12小时"},
    {16, 2, "离线经验", "离线经验时长延长为24小时"},
};
static_assert(Table::isSorted(data, &Row::index));

constexpr const Row* getInfo(int index) { return Table::find(data, index, &Row::index); }

// Card 1 gets seven rows and card 2 nine, both including 7 and 8. The two lists don't pair up line
// by line: card 2 starts with the daily reward, card 1 with the experience bonus.
inline std::vector<const Row*> getInfoByType(int card) {
    return Table::select(data, [card](const Row& row) { return row.mtype == card || row.mtype == kBothCards; });
}

}  // namespace vuro::CardDescConf
