/*
 * Holds the pages of the guide as ready-made rich text and hands them out by page number, counted
 * from 1.
 */
#pragma once

#include <string_view>

#include "config/Table.h"

// The pages of the guide to the guild war.
namespace vuro::FactionFightGuideConf {

struct Row {
    int id;
    std::string_view title;
    std::string_view msg;  // rich text
};

// These are macros so that tags and text join into a single literal at compile time; TERM and
// NUMBER therefore take only a literal, not a variable.
#define PAGE "<size=26><color=0x630c00ff>"
#define TERM(text) "<color=0xff0000ff>" text "</color>"
#define NUMBER(text) "<color=0x319a33FF>" text "</color>"
// clang-format off
inline constexpr Row data[] = {
    {1, "阵营统帅", PAGE "双方各有" NUMBER("1") "名" TERM("统帅") "坐镇大营，先击败对方统帅的帮派获胜。\n \n"
                    "两军的" TERM("士兵") "会沿兵线进军，对遇到的敌方守将和统帅造成伤害。"},
    {2, "战场兵线", PAGE "战场分为上、中、下" NUMBER("3") "条" TERM("兵线") "。\n \n"
                    "每条兵线由" TERM("守卫") "和" TERM("将军") "共" NUMBER("2") "人把守，击败他们，士兵才能直取统帅。"},
    {3, "公共资源", PAGE "战场上有" NUMBER("2") "只中立妖兽：" TERM("龙虎") "与" TERM("狮妖") "。\n \n"
                    "给它们" TERM("最后一击") "的一方，在战斗中获得伤害加成。妖兽倒下后，过一阵还会再来。"},
};
// clang-format on
#undef PAGE
#undef TERM
#undef NUMBER

// Finds a page by its place, so the ids must stay 1, 2, 3 in the order of the rows.
constexpr const Row* getDataById(int page) { return Table::numbered(data, page); }

}  // namespace vuro::FactionFightGuideConf
