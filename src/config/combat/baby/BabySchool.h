#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <vector>

namespace vuro {

// A course id is subject * 100 + level * 10 + lesson.
struct Course {
    int subject = 0, level = 1, lesson = 1;

    static Course ChangeClassid(int id) { return {id / 100, id % 100 / 10, id % 10}; }
    int ChangeClassidEx() const { return subject * 100 + level * 10 + lesson; }

    static int GetLevelCount(int level);  // its lessons; 0 for an unknown level
    // The ids of a subject and a level, in order; of all where one is left out.
    static std::vector<int> all(std::optional<int> subject = {}, std::optional<int> level = {});
    static std::optional<int> before(int id);  // nothing for a subject's first
};

struct CourseRecord {
    std::optional<int> grade;
    int64_t endTime = 0;  // server second; above 0 while the lesson runs
    int gain = 0;         // of aptitude, in thousandths
};

// What a baby companion has learned, learns and is to learn.
struct BabySchool {
    std::map<int, CourseRecord> courses;
    int learning = 0;
    std::vector<int> plan;

    const CourseRecord* GetClassInfoById(int id) const;
    int gradeOf(int id) const;
    bool isMastered(int id) const;  // to learn it again would gain nothing
    int GetKeCurrCount(std::optional<int> subject = {}, std::optional<int> level = {}, int leastGrade = 1) const;

    bool CheckPlan(int id) const;
    bool isUnderWay(int subject) const;  // one of its courses is being learned, or planned: it can't be forgotten
    int GetPlanRebuildCount() const;     // planned courses that are learned again

    // A course opens once the one before it is learned, being learned or planned.
    bool CheckCanLearn(int id) const { return CheckCanLearn(id, plan); }
    bool CheckCanLearn(int id, std::span<const int> planned) const;
    std::vector<int> ResetPlan(int removed) const;  // the plan without it, and without what depended on it
};

}  // namespace vuro
