/*
 * Keeps a table, fixed at compile time, of short coloured texts with the second at which each is
 * due, and picks out those that belong to a given scene. A caller asks by scene and gets pointers
 * into the table, which stay valid for the whole run; showing the texts and rolling against weight
 * are left to the caller.
 */
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "config/Table.h"

// The comments that fly across cut-scenes.
namespace vuro::BulletScreenConf {

struct Row {
    int index;
    std::string_view strInfo;  // rich text
    double showTime;           // seconds after the bullet screen opened
    int clrInfo;               // 0xRRGGBB
    int sizeInfo;
    // 1000 is certain, 500 is one time in two.
    int weight;  // chance in thousandths
    std::span<const int> sceneId;
};

// Rows hold only a span, so the list of scenes needs a named array that outlives them.
inline constexpr int kOpeningScene[] = {2082};

inline constexpr Row kRows[] = {
    {1, "前排围观", 1, 16323569, 25, 1000, kOpeningScene},
    {2, "来了来了#10", 2, 65280, 25, 1000, kOpeningScene},
    {3, "这画面真好看", 3, 255, 25, 1000, kOpeningScene},
    {4, "少侠好身手！", 4, 16776960, 25, 1000, kOpeningScene},
    {5, "高能预警", 5, 16777215, 25, 1000, kOpeningScene},
    {6, "师父说得对", 6, 16323569, 25, 1000, kOpeningScene},
    {7, "我也想要这把剑", 7, 65280, 25, 1000, kOpeningScene},
    {8, "二刷路过", 8, 255, 25, 1000, kOpeningScene},
    {9, "这妖怪有点可爱#12", 9, 16776960, 25, 1000, kOpeningScene},
    {10, "别怕，有我们在", 10, 16777215, 25, 1000, kOpeningScene},
    {11, "燃起来了！", 11, 16323569, 25, 1000, kOpeningScene},
    {12, "求组队，带带我", 12, 65280, 25, 1000, kOpeningScene},
    {13, "江湖再见#15", 13, 255, 25, 1000, kOpeningScene},
    {14, "背景音乐好听", 2.5, 16776960, 25, 500, kOpeningScene},
    {15, "这一段看了三遍", 5.5, 16777215, 25, 500, kOpeningScene},
    {16, "新人报到", 8.5, 16323569, 25, 500, kOpeningScene},
    {17, "好戏还在后头", 11.5, 65280, 25, 500, kOpeningScene},
};
static_assert(Table::isSorted(kRows, &Row::index));

constexpr const Row* getDataById(int index) { return Table::find(kRows, index, &Row::index); }

// Rows come in table order, not by showTime: index 14 is due at 2.5 s, before index 3 at 3 s. A
// scene that no row names gives an empty list.
inline std::vector<const Row*> getDataListBySceneId(int sceneId) {
    std::vector<const Row*> rows;
    for (const Row& row : kRows) {
        if (std::ranges::count(row.sceneId, sceneId) > 0) rows.push_back(&row);
    }
    return rows;
}

}  // namespace vuro::BulletScreenConf
