/*
 * Turns course ids into the texts, cells and dialogs of the learning tab and sends changes of the
 * plan. Course::ChangeClassid splits an id into subject, level and lesson, while a course's
 * standing is read from BabyData at each call, so no copy is kept here. Steps that need consent or
 * a manual take a continuation that may run later or not at all, so a caller can't count on it
 * having run on return.
 */
#include "features/baby/school/Lessons.h"

#include "config/combat/baby/BabyLearnConf.h"
#include "core/constants/Items.h"
#include "features/baby/BabyWidgets.h"
#include "features/purchase/Purchase.h"
#include "model/baby/BabyData.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "ui/notice/Tell.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro::Lessons {
namespace {

using namespace BabyWidgets;

const BabySchool& school() { return BabyData::GetData().school; }

std::string_view levelName(int level) {
    const BabyLearnLevelRow* row = BabyLearnLevelConf::getInfo(level);
    return row ? row->name : "";
}

void DelPlan(int course) { BabyRequests::setPlan(school().ResetPlan(course)); }

bool isGrade(int grade) { return grade >= 1 && grade <= g_BABY_ENDLEARNSCORE; }

}  // namespace

// The order decides: a planned course shows as planned even if it already has a grade, and a
// running one hides its old grade. A grade outside 1 to g_BABY_ENDLEARNSCORE becomes 0.
int GetKeImgStatus(int course) {
    if (school().CheckPlan(course)) return kPlanned;
    const CourseRecord* record = school().GetClassInfoById(course);
    if (record && record->endTime > 0) return kLearning;
    const int grade = school().gradeOf(course);
    return isGrade(grade) ? grade : 0;
}

std::string_view subjectName(int subject) {
    const BabyLearnRow* row = BabyLearnConf::getInfo(subject);
    return row ? row->name : "";
}

std::string levelTitle(int course) {
    const Course parts = Course::ChangeClassid(course);
    return valueToString(subjectName(parts.subject), levelName(parts.level));
}

std::string GetKeName(int course) {
    return valueToString(levelTitle(course), "第 ", Course::ChangeClassid(course).lesson, " 课");
}

// Grades out of range fall back to the first name. The array has four names, so
// g_BABY_ENDLEARNSCORE must not exceed 3.
std::string_view GetNumPD(int grade) {
    constexpr std::string_view kNames[] = {"未知", "及格", "良好", "优秀"};
    return kNames[isGrade(grade) ? grade : 0];
}

std::string progressTitle(int subject, std::optional<int> level) {
    return valueToString(level ? levelName(*level) : subjectName(subject), "(", school().GetKeCurrCount(subject, level),
                         "/", Course::all(subject, level).size(), ")");
}

Widget& addLessonCell(Node& panel, int course, float gap) {
    const Course parts = Course::ChangeClassid(course);
    // Lessons count from 1 but cells from 0, so lesson 1 takes place 0.
    Widget& cell = addUnit(panel, "BabyLearnKeUnit", parts.lesson - 1, Course::GetLevelCount(parts.level), {gap, 0});
    cell.setName(valueToString("course", course));
    SetImg(&cell, "imgStatus", valueToString("newui/baby/ke", GetKeImgStatus(course), ".png"));
    part(cell, "txtName").setText(valueToString("第", parts.lesson, "课"));
    return cell;
}

// For a subject without a config row no dialog opens and `then` is dropped.
void confirmLearning(int course, std::function<void()> then) {
    if (const BabyLearnRow* subject = BabyLearnConf::getInfo(Course::ChangeClassid(course).subject))
        ask(valueToString("该课程可以", subject->desc, "（学习后无法取消），确定要学习吗？ "), std::move(then));
}

void CheckRebuildItem(int course, std::function<void()> then) {
    if (school().isMastered(course)) return tell("这门课程已经是优秀了，无需重修");
    // Repeats already in the plan have a claim on the manuals held. With two of them planned and
    // one manual in the bag, 2 + 1 - 1 = 2 are missing.
    const int64_t missing = school().GetPlanRebuildCount() + 1 - BackpackData::getCountByItemId(g_BABY_REBUILDITEM);
    if (missing <= 0) return then();
    tell("缺少重修手册");
    Purchase::aotoBuyItemById(g_BABY_REBUILDITEM, int(missing), std::move(then));
}

// The plan is read as it is sent: a lesson may end while a dialog is open.
void AddPlan(int course) {
    const auto send = [course] {
        std::vector<int> plan = school().plan;
        plan.push_back(course);
        BabyRequests::setPlan(plan);
    };
    // Only a course that already has a grade costs a manual; a first attempt is sent at once.
    school().gradeOf(course) > 0 ? CheckRebuildItem(course, send) : send();
}

void confirmDelPlan(int course) {
    ask("取消该课程计划，可能会导致后续的课程计划无法正常进行，是否继续？", [course] { DelPlan(course); });
}

}  // namespace vuro::Lessons
