/*
 * Lists the stages in order, with the id of each equal to its place from 1; the table of prizes is
 * generated from this one, so a stage added here brings its six prizes along.
 */
#pragma once

#include <string_view>

#include "config/Table.h"

// The stages of the guild challenge.
namespace vuro::FactionChallengeConf {

struct Row {
    int id;
    std::string_view name;
    int bodyid;
    std::string_view desc;  // rich text
};

// A macro because the compiler joins only adjacent literals into one; a constant could not be put
// in front of the text this way. It is undefined after the table to keep the name from reaching
// including files.
#define HINT "<color=0x630c00ff><size=24>提示："
inline constexpr Row data[] = {
    {1, "第一关", 1000230, HINT "星灵只想试你身手，稳扎稳打即可。"},
    {2, "第二关", 1000239, HINT "先清理随从，再对付首领。"},
    {3, "第三关", 1000201, HINT "野猪皮糙肉厚，不妨试试法术。"},
    {4, "第四关", 1000108, HINT "妲己善于惑人，留心被封印。"},
    {5, "第五关", 1000113, HINT "天尊法力深厚，出发前备足药品。"},
    {6, "第六关", 1000134, HINT "拖得越久越凶险，务必速战速决。"},
    {7, "第七关", 1000132, HINT "集中攻击一个目标，别给敌人喘息的机会。"},
    {8, "第八关", 1000130, HINT "仙子身法轻盈，灵巧度高的侠士更占先机。"},
    {9, "第九关", 1000124, HINT "刺客出手狠辣，照看好生命最少的同伴。"},
    {10, "第十关", 1000104, HINT "杨戬攻守兼备，先封住他再作打算。"},
    {11, "第十一关", 1000116, HINT "敌人势众，群体法术最为见效。"},
    {12, "第十二关", 1000111, HINT "神秘人深浅难测，留一手治疗以防万一。"},
    {13, "第十三关", 1000135, HINT "敌人攻势凶猛，撑不住时就防御。"},
    {14, "第十四关", 1000137, HINT "召唤兽倒下后，及时换上另一只。"},
    {15, "第十五关", 1000128, HINT "最后一关没有捷径，练好修炼再来。"},
};
#undef HINT
static_assert(Table::isNumbered(data));

constexpr const Row* getDataById(int stage) { return Table::numbered(data, stage); }

}  // namespace vuro::FactionChallengeConf
