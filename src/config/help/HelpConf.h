#pragma once

#include <span>
#include <string_view>

#include "config/Table.h"

// The topics of the help window.
namespace vuro::HelpConf {

struct Row {
    int index;
    int mtype;    // the group
    int subType;  // 0: its heading
    std::string_view name;
    int level;
    std::string_view desc1, desc2;  // summary and body, rich text
    std::string_view gotoKey;       // link key; may be empty
};

inline constexpr Row kRows[] = {
    {1, 16, 0, "常见问题", 19},
    {2, 16, 1, "怎样升级", 19, "#blue跟随主线任务，升级最快",
     "点击任务栏中的#yellow主线任务#blue即可自动寻路。\n"
     "主线之外，还可以向<link=\"npc|140001\"><u>姜子牙</u></link>领取#yellow西岐任务#blue。"},
    {3, 16, 2, "背包满了怎么办", 19, "#blue出售杂物，或者存入仓库",
     "在背包中可以打开#yellow仓库#blue。\n放不下的物品会进入#yellow临时背包#blue，#red请及时取回#blue。"},
    {4, 16, 3, "打不过怎么办", 19, "#blue提升技能，换上更好的装备",
     "先提升#yellow技能#blue，再看看背包里有没有更好的#yellow装备#blue。\n"
     "出发前到<link=\"npc|140009\"><u>孙郎中</u></link>那里备些药品。"},
    {5, 17, 0, "成长之路", 10},
    {6, 17, 1, "技能", 10, "#blue消耗技能点提升职业技能", "技能的#yellow等级#blue越高，效果越强。", "ui_SkillsUI"},
    {7, 17, 2, "活动", 16, "#blue参加活动，积累活跃度",
     "活跃度每满#yellow20点#blue可以开启一个宝箱，每天最多#yellow5个#blue。", "ui_ActivityUI"},
    {8, 17, 3, "帮派", 20, "#blue加入帮派，获得帮贡",
     "#yellow帮派任务#blue、#yellow捐献#blue和#yellow帮派BOSS#blue都能获得帮贡。\n帮贡可以用来修炼和学习生活技能。",
     "ui_FactionList"},
};
static_assert(Table::isNumbered(kRows, &Row::index));

constexpr std::span<const Row> getInfo() { return kRows; }

}  // namespace vuro::HelpConf
