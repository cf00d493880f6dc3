#pragma once

#include <functional>
#include <string>

#include "engine/widget/Widget.h"

// What the two pages of the learning tab say about courses and do with them. A `course` is a course id.
namespace vuro::Lessons {

inline int g_BABY_LEARN_TAB = 1;  // the page that was left last: 1 the courses, 2 the plan

inline constexpr int kLearning = 10, kPlanned = 11;
int GetKeImgStatus(int course);  // one of these two, or else the grade

std::string_view subjectName(int subject);
std::string levelTitle(int course);  // "击剑初级"
std::string GetKeName(int course);   // "击剑初级第 2 课"
std::string_view GetNumPD(int grade);
std::string progressTitle(int subject, std::optional<int> level = {});  // "击剑(7/20)", "初级(5/5)"

Widget& addLessonCell(Node& panel, int course, float gap);

void confirmLearning(int course, std::function<void()> then);
// Runs once the bag holds a manual that the plan doesn't need; never for a course with the best grade.
void CheckRebuildItem(int course, std::function<void()> then);
void AddPlan(int course);
void confirmDelPlan(int course);

}  // namespace vuro::Lessons
