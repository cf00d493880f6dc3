/*
 * Answers what a baby companion has learned and what it may learn next, from the course records,
 * the running course and the plan. Course turns ids into subject, level and lesson and back, and
 * gives the order in which lessons open. BabySchool builds its counts and checks on that order,
 * and none of its methods changes the school: ResetPlan returns a new plan for the caller to
 * store.
 */
#include "config/combat/baby/BabySchool.h"

#include <algorithm>

#include "config/combat/baby/BabyLearnConf.h"
#include "core/constants/Baby.h"

namespace vuro {

int Course::GetLevelCount(int level) {
    const BabyLearnLevelRow* row = BabyLearnLevelConf::getInfo(level);
    return row ? row->count : 0;
}

// An unknown level has a lesson count of 0 and so adds no ids.
std::vector<int> Course::all(std::optional<int> subject, std::optional<int> level) {
    std::vector<int> ids;
    for (int s = subject.value_or(g_BABY_BEGINKEID); s <= subject.value_or(g_BABY_ENDKEID); ++s) {
        for (int l = level.value_or(1); l <= level.value_or(g_BABY_MAXLEARNLEVEL); ++l) {
            for (int n = 1; n <= GetLevelCount(l); ++n) ids.push_back(Course{s, l, n}.ChangeClassidEx());
        }
    }
    return ids;
}

// The first lesson of a level leads back to the last one of the level below: with five lessons a
// level, 121 gives 115, while 122 gives 121.
std::optional<int> Course::before(int id) {
    const auto [subject, level, lesson] = ChangeClassid(id);
    if (lesson != 1) return id - 1;
    if (level == 1) return std::nullopt;
    return Course{subject, level - 1, GetLevelCount(level - 1)}.ChangeClassidEx();
}

const CourseRecord* BabySchool::GetClassInfoById(int id) const {
    const auto found = courses.find(id);
    return found == courses.end() ? nullptr : &found->second;
}

int BabySchool::gradeOf(int id) const {
    const CourseRecord* record = GetClassInfoById(id);
    return record ? record->grade.value_or(0) : 0;
}

bool BabySchool::isMastered(int id) const { return gradeOf(id) >= g_BABY_ENDLEARNSCORE; }

// An unlearned course has grade 0, so a leastGrade of 0 would count it too.
int BabySchool::GetKeCurrCount(std::optional<int> subject, std::optional<int> level, int leastGrade) const {
    return int(std::ranges::count_if(Course::all(subject, level), [&](int id) { return gradeOf(id) >= leastGrade; }));
}

bool BabySchool::CheckPlan(int id) const { return std::ranges::count(plan, id) > 0; }

bool BabySchool::isUnderWay(int subject) const {
    return std::ranges::any_of(Course::all(subject), [this](int id) { return id == learning || CheckPlan(id); });
}

int BabySchool::GetPlanRebuildCount() const {
    return int(std::ranges::count_if(plan, [this](int id) { return gradeOf(id) > 0; }));
}

// The course before needs no finished grade: a running or planned one is enough, which lets a
// whole chain be planned ahead. A course that already has a grade isn't refused.
bool BabySchool::CheckCanLearn(int id, std::span<const int> planned) const {
    const auto isUnderWay = [&](int course) { return course == learning || std::ranges::count(planned, course) > 0; };
    if (isUnderWay(id)) return false;
    const auto needed = Course::before(id);
    if (!needed) return true;
    const CourseRecord* record = GetClassInfoById(*needed);
    return gradeOf(*needed) > 0 || (record && record->endTime > 0) || isUnderWay(*needed);
}

// Each course is checked against those kept so far, so the order of the plan matters. With 11
// learned and 12 not, removing 12 from 12, 13, 14 drops 13 and then 14 as well.
std::vector<int> BabySchool::ResetPlan(int removed) const {
    std::vector<int> kept;
    for (const int id : plan) {
        if (id != removed && CheckCanLearn(id, kept)) kept.push_back(id);
    }
    return kept;
}

}  // namespace vuro
