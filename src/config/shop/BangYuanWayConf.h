/*
 * Holds a fixed list of sources of bound gold, each with its texts, icon and link key, and hands
 * it out whole in row order.
 */
#pragma once

#include <span>
#include <string_view>

// The ways to earn bound gold.
namespace vuro::BangYuanWayConf {

struct Row {
    int id;
    std::string_view name, desc, icon;
    float scale;
    std::string_view url;  // link key
    // Rises with id here; getData() neither sorts nor filters by it.
    int weight;
};

inline constexpr Row kRows[] = {
    {1, "充值返利", "通过充值返利来获取绑定元宝", "itemsIcon/1000012.png", 1, "ui_RechargeUI", 1},
    {2, "来源二", "描述2", "itemsIcon/302.png", 0.5f, "ui_PetBookUI", 2},
    {3, "来源三", "描述3", "itemsIcon/303.png", 1, "ui_Mount_1", 3},
    {4, "来源四", "描述4", "itemsIcon/304.png", 0.5f, "ui_StarGeneralUI_2_3", 4},
    {5, "来源五", "描述5", "itemsIcon/305.png", 1, "ui_KFHDBaseUI_3_1010000007", 5},
};

constexpr std::span<const Row> getData() { return kRows; }

}  // namespace vuro::BangYuanWayConf
