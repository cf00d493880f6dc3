/*
 * Links tasks to the stories they start through a table sorted by task id. The link runs one way:
 * some stages, such as 19 and 22, belong to two tasks, so a stage doesn't identify its task.
 */
#pragma once

#include <cstdint>
#include <span>

#include "config/Table.h"

namespace vuro {

// Accepting the task plays the story.
struct TaskStageRow {
    int taskid = 0, stage = 0;
};

namespace TaskStageConf {

// Key 0 stands for the stories that no task starts.
inline constexpr TaskStageRow kRows[] = {
    {0, 314},     {2001, 208},  {2002, 6},    {2004, 209},  {2009, 210},  {10003, 2083}, {17031, 2},   {17033, 3},
    {17112, 4},   {17118, 5},   {17407, 7},   {17420, 12},  {17423, 8},   {17425, 9},    {17427, 10},  {17501, 6},
    {17509, 11},  {17604, 211}, {17613, 39},  {17618, 17},  {17621, 18},  {17632, 15},   {17634, 23},  {17636, 304},
    {17711, 19},  {17718, 20},  {17724, 21},  {17725, 22},  {17800, 212}, {17821, 28},   {17825, 29},  {17833, 30},
    {17899, 305}, {17900, 213}, {17914, 26},  {17920, 27},  {17930, 306}, {18000, 214},  {18008, 31},  {18012, 32},
    {18022, 33},  {18028, 34},  {18049, 307}, {18100, 215}, {18107, 35},  {18111, 36},   {18122, 37},  {18126, 308},
    {18707, 19},  {18708, 22},  {18720, 21},  {18727, 23},  {20061, 38},  {20101, 201},  {20104, 202}, {20107, 203},
    {20119, 12},  {20124, 207}, {20127, 10},  {20128, 301},
};
// The projection names the key because the row has no `id`; getStage has to search by the same
// member.
static_assert(Table::isSorted(kRows, &TaskStageRow::taskid));

constexpr std::span<const TaskStageRow> data() { return kRows; }
// Task 17112 gives the row with stage 4, a task without a story null, and 0 the row of story 314.
constexpr const TaskStageRow* getStage(int64_t taskId) { return Table::find(kRows, taskId, &TaskStageRow::taskid); }

}  // namespace TaskStageConf

}  // namespace vuro
