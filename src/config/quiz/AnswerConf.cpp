/*
 * Holds the questions that are answered by picking figures, in one to three stages each. The table
 * is written with the right option first; ask passes each stage through mixed, which flags that
 * option and moves it to a place computed from the question's id. All this happens at compile
 * time, so the layout is the same in every run. Lookups return pointers into the finished table.
 */
#include "config/quiz/AnswerConf.h"

#include "config/Table.h"
#include "config/quiz/Questions.h"

namespace vuro::AnswerConf {
namespace {

constexpr Option kZhunti{{1000102}, "准提道人"}, kLei{{1000103}, "雷震子"}, kYang{{1000104}, "杨戬"},
    kJiang{{1000106}, "姜子牙"}, kDaji{{1000108}, "妲己"}, kLi{{1000110}, "李靖"}, kNezha{{1000112}, "哪吒"},
    kYuanshi{{1000113}, "元始天尊"};
// Only the body is given for a figure, so hair, weapon, wing and mount stay 0 and are not applied.
constexpr Option kBoar{{1000201}, "野猪"}, kWolf{{1000202}, "灰狼"}, kFox{{1000203}, "灵狐"}, kSnake{{1000205}, "青蛇"},
    kTiger{{1000206}, "猛虎"}, kPhoenix{{1000207}, "火凤"}, kTurtle{{1000208}, "玄龟"}, kDragon{{1000209}, "小青龙"},
    kHare{{1000214}, "玉兔"}, kCrane{{1000217}, "仙鹤"}, kRooster{{1000224}, "金羽鸡"}, kBluebird{{1000225}, "青鸟"};

// A stage as it is written: the right option first.
using Choice = std::array<Option, 3>;

// The options are taken by value, since they are changed here while the table's constants must
// stay as they are.
constexpr Stage mixed(int seed, Choice options) {
    // A stage left out of a question has no names and becomes an empty list, which stages() then
    // skips. Only the first name is tested, so a stage in use needs all three options filled.
    if (options[0].name.empty()) return {};
    // The flag has to be set before the swap, so that it travels with the option. For seed 2 the
    // place is 2, and question 2 ends up as Yang, Lei, Nezha with the last one right.
    options[0].right = true;
    hideRightOption(seed, options);
    return {options[0], options[1], options[2]};
}

constexpr Row ask(int id, std::string_view desc, const Choice& first, const Choice& second = {},
                  const Choice& third = {}) {
    // Each stage has its own seed, so the right places within a question can differ. Changing an
    // id also moves its right answers.
    return {id, desc, mixed(id, first), mixed(id + 1, second), mixed(id + 2, third)};
}

constexpr Row kRows[] = {
    ask(1, "谁用直钩钓鱼，说愿者上钩？", {kJiang, kLi, kZhunti}),
    ask(2, "谁脚踏风火轮？", {kNezha, kLei, kYang}),
    ask(3, "谁的额上有第三只眼？", {kYang, kLi, kJiang}),
    ask(4, "谁手托玲珑宝塔？", {kLi, kYuanshi, kNezha}),
    ask(5, "谁吃了仙杏，生出风雷双翅？", {kLei, kYang, kNezha}),
    ask(6, "谁被狐妖附身，迷惑了纣王？", {kDaji, kJiang, kLei}),
    ask(7, "谁是阐教的教主？", {kYuanshi, kZhunti, kJiang}),
    ask(8, "谁的法宝是七宝妙树？", {kZhunti, kYuanshi, kLi}),
    ask(9, "谁以莲花重塑了身躯？", {kNezha, kDaji, kYang}),
    ask(11, "谁带着哮天犬？", {kYang, kLei, kLi}),
    ask(12, "谁执掌打神鞭？", {kJiang, kNezha, kDaji}),
    ask(13, "谁是陈塘关的总兵？", {kLi, kYang, kJiang}),
    ask(14, "谁是周文王在燕山收的义子？", {kLei, kNezha, kYang}),
    ask(15, "谁是姜子牙的师父？", {kYuanshi, kZhunti, kLi}),
    ask(16, "谁来自西方教？", {kZhunti, kJiang, kYuanshi}),
    ask(17, "谁抽了龙王三太子的筋？", {kNezha, kLi, kLei}),
    ask(18, "谁使三尖两刃刀？", {kYang, kNezha, kJiang}),
    ask(19, "谁是冀州侯苏护的女儿？", {kDaji, kHare, kPhoenix}),
    ask(20, "谁是云中子的徒弟？", {kLei, kYang, kLi}),
    ask(21, "谁是玉鼎真人的徒弟？", {kYang, kNezha, kLei}),
    ask(22, "谁道号飞熊？", {kJiang, kZhunti, kLi}),
    ask(23, "谁收服了孔宣？", {kZhunti, kLi, kLei}),
    ask(24, "谁在月宫里捣药？", {kHare, kFox, kCrane}),
    ask(25, "谁被称为百鸟之王？", {kPhoenix, kCrane, kRooster}),
    ask(26, "谁被称为百兽之王？", {kTiger, kWolf, kBoar}),
    ask(27, "谁是西王母的信使？", {kBluebird, kRooster, kHare}),
    ask(28, "谁每天清晨报晓？", {kRooster, kBluebird, kCrane}),
    ask(29, "谁借了老虎的威风？", {kFox, kWolf, kSnake}),
    ask(30, "东郭先生救了谁？", {kWolf, kFox, kBoar}),
    ask(31, "叶公自称喜欢的是谁？", {kDragon, kTiger, kPhoenix}),
    ask(32, "守在树桩旁的农夫在等谁？", {kHare, kBoar, kFox}),
    ask(33, "谁被画上了多余的脚？", {kSnake, kTurtle, kDragon}),
    ask(34, "谁常与松树同画，寓意延年？", {kCrane, kRooster, kWolf}),
    ask(35, "传说是谁背着洛书出水？", {kTurtle, kSnake, kBoar}),
    ask(36, "地支中的“亥”对应谁？", {kBoar, kTiger, kHare}),
    ask(37, "地支中的“寅”对应谁？", {kTiger, kDragon, kRooster}),
    ask(38, "谁被画上眼睛就飞走了？", {kDragon, kCrane, kPhoenix}),
    ask(39, "杯中的弓影被错看成了谁？", {kSnake, kDragon, kTurtle}),
    ask(40, "谁非梧桐不栖？", {kPhoenix, kBluebird, kRooster}),
    ask(41, "陈塘关的一对父子是谁？先选父亲。", {kLi, kJiang, kZhunti}, {kNezha, kLei, kYang}),
    ask(42, "玉虚宫的一对师徒是谁？先选师父。", {kYuanshi, kZhunti, kLi}, {kJiang, kDaji, kZhunti}),
    ask(43, "哪两位赛过跑？先选赢的。", {kTurtle, kSnake, kBoar}, {kHare, kWolf, kTiger}),
    ask(44, "哪两位在一起寓意“呈祥”？按成语的顺序选。", {kDragon, kWolf, kBoar}, {kPhoenix, kRooster, kBluebird}),
    ask(45, "依次选出卯、辰、巳对应的生肖。", {kHare, kTiger, kRooster}, {kDragon, kBoar, kTiger},
        {kSnake, kRooster, kBoar}),
};
static_assert(Table::isSorted(kRows));

}  // namespace

std::span<const Row> data() { return kRows; }

// The ids have a gap, so they are not positions in the table: 10 gives null, and 11 is the tenth
// row.
const Row* getDataById(int id) { return Table::find(kRows, id); }

}  // namespace vuro::AnswerConf
