// Lessons run on the wall clock, also while the player is away. A rebuild manual is spent as its lesson begins.

#include "base/Random.h"
#include "config/combat/baby/BabyLearnConf.h"
#include "core/constants/Baby.h"
#include "core/constants/Items.h"
#include "server/features/WallTime.h"
#include "server/features/baby/BabyActions.h"
#include "server/features/items/Items.h"

namespace vuro::server::baby {
namespace {

constexpr int kSecondsPerHour = 3600;

std::optional<BabyPDAddRow> rowOf(int course) {
    const auto [subject, level, lesson] = Course::ChangeClassid(course);
    return BabyPDAddConf::getInfo(subject, level, lesson);
}

int64_t secondsOf(int course) {
    const auto row = rowOf(course);
    return row ? BabyLearnLevelConf::getInfo(row->lv)->ts * kSecondsPerHour : 0;
}

bool begin(Player& player, BabySchool& school, int course, int64_t time) {
    if (school.gradeOf(course) > 0 && !pay(player, Goods::item(g_BABY_REBUILDITEM))) return false;
    school.learning = course;
    school.courses[course].endTime = time + secondsOf(course);
    return true;
}

// One that lacks its manual, or has nothing left to gain, is passed over.
void beginNextPlanned(Player& player, BabySchool& school, int64_t time) {
    while (school.learning == 0 && !school.plan.empty()) {
        const int course = school.plan.front();
        school.plan.erase(school.plan.begin());
        if (rowOf(course) && !school.isMastered(course)) begin(player, school, course, time);
    }
}

}  // namespace

// Learning a course again never worsens its result.
void sitExam(Baby& baby, int course) {
    const auto row = rowOf(course);
    if (!row) return;
    const int grade = Random::between(1, g_BABY_ENDLEARNSCORE);
    const int gain = row->minvalue + (row->maxvalue - row->minvalue) * grade / g_BABY_ENDLEARNSCORE;
    CourseRecord& record = baby.school.courses[course];
    record = {.grade = std::max(grade, record.grade.value_or(0)), .gain = std::max(gain, record.gain)};
}

bool isLessonOver(const Baby& baby) {
    const CourseRecord* running = baby.school.GetClassInfoById(baby.school.learning);
    return running && hasCome(running->endTime, secondsOf(baby.school.learning));
}

void finishLessons(Player& player, Baby& baby) {
    if (isLessonOver(baby)) player.notice("宝贝下课了");
    while (isLessonOver(baby)) {
        const int course = std::exchange(baby.school.learning, 0);
        const int64_t ended = std::min(baby.school.courses[course].endTime, wallSeconds());
        sitExam(baby, course);
        beginNextPlanned(player, baby.school, ended);
    }
}

void learn(Player& player, Baby& baby, const Value& request) {
    const int course = request["classid"].toInt();
    if (!rowOf(course)) return player.notice("没有这门课程");
    if (baby.school.learning != 0) return player.notice("宝贝正在上课");
    if (baby.school.isMastered(course)) return player.notice("这门课程已经是优秀了，无需重修");
    if (!baby.school.CheckCanLearn(course)) return player.notice("请先学习前置课程");
    begin(player, baby.school, course, wallSeconds());
}

void setPlan(Player& player, Baby& baby, const Value& request) {
    if (!request["plan"].isTable()) return player.notice("学习计划有误");
    if (request["plan"].length() > g_BABY_MAXPLAN) return player.notice("当前学习计划已满");
    BabySchool wanted = baby.school;
    wanted.plan.clear();
    for (const Value& entry : request["plan"].items()) {
        const int course = entry.toInt();
        if (!rowOf(course)) return player.notice("没有这门课程");
        if (course == wanted.learning || wanted.CheckPlan(course)) return player.notice("这门课程已经安排了");
        if (wanted.isMastered(course) && !baby.school.CheckPlan(course))
            return player.notice("这门课程已经是优秀了，无需重修");
        if (!wanted.CheckCanLearn(course)) return player.notice("请先学习前置课程");
        wanted.plan.push_back(course);
    }
    const int manuals = wanted.GetPlanRebuildCount();
    if (manuals > baby.school.GetPlanRebuildCount() && manuals > countOf(player.role, g_BABY_REBUILDITEM))
        return player.notice("缺少重修手册");
    baby.school = wanted;
    beginNextPlanned(player, baby.school, wallSeconds());
}

void forget(Player& player, Baby& baby, const Value& request) {
    BabySchool& school = baby.school;
    const auto row = rowOf(request["classid"].toInt());
    if (!row || school.GetKeCurrCount(row->id) == 0) return player.notice("宝贝还没有学过这个科目");
    if (school.isUnderWay(row->id)) return player.notice("这个科目还有课程正在学习或计划中，不能遗忘");
    if (!pay(player, Goods::item(g_ITEM_YI_WANG_SHOU_CE))) return;
    for (const int id : Course::all(row->id)) school.courses.erase(id);
}

}  // namespace vuro::server::baby
