#pragma once

#include <algorithm>
#include <array>
#include <iterator>
#include <string_view>

#include "config/ItemAmount.h"
#include "config/SmallList.h"
#include "config/Table.h"
#include "config/world/RowText.h"

// The tiers of the dungeons of FbEnterConf.
namespace vuro::FbMissionConf {

struct Row {
    std::string_view name, difficulty;
    int openLevel = 0, energy = 0;
    RowText url;                 // picture of the tier
    std::array<int, 6> enemy{};  // by position; 0: nobody
    SmallList<ItemAmount, 1> rewards;
    std::string_view desc;  // written in runs
};

struct Dungeon {
    std::string_view name;
    int firstLevel;
    int keeper, guard;
    std::string_view desc;
};

inline constexpr Dungeon kDungeons[] = {
    {"龙宫", 36, 10019, 10014, "<20|50>东海龙宫珍宝无数，虾兵蟹将日夜看守。"},
    {"仙宫", 36, 10017, 10013, "<20|50>云海之上的宫阙，藏着仙家的丹药。"},
    {"万剑冢", 25, 10016, 10012, "<20|50>万柄残剑埋于此地，剑气至今不散。"},
    {"飞仙涯", 25, 10011, 10010, "<20|50>相传有人在此飞升，如今只剩妖物盘踞。"},
    {"不死山", 25, 10020, 10015, "<20|50>山中的火千年不灭，倒下的妖魔总会再起。"},
};
inline constexpr std::string_view kTiers[] = {"凡人级", "高手级", "金丹级", "元婴级", "洞虚级", "大乘级"};

// The first tiers have enemies of their own; the others meet their dungeon's keeper and one more guard each.
inline constexpr std::array<int, 6> kLineUps[] = {
    {402003, 402001, 0, 402000, 0, 402002},           {402008, 402005, 402007, 402004, 0, 402006},
    {402013, 402010, 402012, 402009, 402014, 402011}, {402019, 402016, 402018, 402015, 402020, 402017},
    {402025, 402022, 402024, 402021, 402026, 402023}, {402031, 402028, 402030, 402027, 402032, 402029},
    {402102, 402100, 402101, 0, 402103, 0},           {402107, 402105, 402106, 402104, 402108, 0},
};

inline constexpr auto kRows = Table::make<std::size(kDungeons) * std::size(kTiers)>([](int i) {
    const Dungeon& dungeon = kDungeons[i / 6];
    const int tier = i % 6;
    const int level = tier == 0 ? dungeon.firstLevel : 35 + 10 * tier;
    Row row{dungeon.name,     kTiers[tier], level,       20, {"newui/fb/fb_", tier + 1, ".png"},
            {dungeon.keeper}, {{1000, 1}},  dungeon.desc};
    std::ranges::fill_n(row.enemy.begin() + 1, std::min(tier + 2, 5), dungeon.guard);
    if (i < std::ssize(kLineUps)) row.enemy = kLineUps[i];
    return row;
});

constexpr const Row* getDataById(int id) { return Table::numbered(kRows, id); }

}  // namespace vuro::FbMissionConf
