/*
 * Holds a title and a greeting for each festival, looked up by activity id. The table is constant,
 * and its order is that of the ids, not of the calendar: Children's Day comes after the Spring
 * Festival.
 */
#pragma once

#include <cstdint>
#include <string_view>

#include "config/Table.h"

// The greetings that come with the gifts of festivals.
namespace vuro::FestivalGiftConf {

struct Row {
    int activityId;
    std::string_view title, desc;
    // No row gives a fourth value, so all of them have this icon; a row can override it by adding
    // one.
    std::string_view iconKey = "500059";
};

inline constexpr Row data[] = {
    {100001, "元宵节", "花灯满街，月圆人圆。愿你元宵喜乐！"},
    {100002, "白色情人节", "投我以木桃，报之以琼瑶。愿心意都有回音。"},
    {100003, "清明节", "细雨纷纷，杨柳青青。追思故人，珍重眼前。"},
    {100004, "劳动节", "一分耕耘，一分收获。辛苦了，歇一歇吧！"},
    {100005, "母亲节", "谁言寸草心，报得三春晖。别忘了问候母亲。"},
    {100006, "端午节", "粽叶飘香，龙舟竞渡。愿你端午安康！"},
    {100007, "父亲节", "父爱如山，默默无言。陪父亲说说话吧。"},
    {100008, "建党节", "不忘初心，砥砺前行。祝你节日快乐！"},
    {100009, "建军节", "金戈铁马，保家卫国。向守护者致敬！"},
    {100010, "七夕情人节", "金风玉露，鹊桥相逢。愿有情人终成眷属。"},
    {100011, "教师节", "春风化雨，桃李满园。向师父道一声谢吧。"},
    {100012, "国庆节", "山河锦绣，国泰民安。祝你假期愉快！"},
    {100013, "万圣节", "南瓜灯亮，小鬼敲门。这份糖果请收好！"},
    {100014, "圣诞节", "雪落铃响，炉火正暖。愿你平安喜乐！"},
    {100015, "元旦节", "一元复始，万象更新。祝你新年顺遂！"},
    {100016, "除夕", "爆竹声中，辞旧迎新。愿你阖家团圆！"},
    {100017, "春节", "春风送暖，福满人间。给大侠拜年了！"},
    {100018, "儿童节", "骑竹马，放纸鸢。愿你童心常在！"},
    {100019, "高考", "十年寒窗，今朝试剑。祝你金榜题名！"},
};
// A new row goes where its id keeps the order ascending, or the build stops here.
static_assert(Table::isSorted(data, &Row::activityId));

constexpr const Row* getData(int64_t activityId) { return Table::find(data, activityId, &Row::activityId); }

}  // namespace vuro::FestivalGiftConf
