#pragma once

namespace vuro {

// Task numbers.
inline constexpr int g_TASK_TYPE_CHENG_JIU = 1;        // achievement
inline constexpr int g_TASK_TYPE_RI_CHANG = 2;         // daily
inline constexpr int g_TASK_DAILY = 1000;              // goal row of the daily tasks
inline constexpr int g_TaskType_RenShengYingJia = 23;  // task class of an event page
inline constexpr int g_TaskType_BanWoChengZhang = 26;  // task class of an event page
inline constexpr int g_iDropStep = 7;                  // arrival radius in cells

// Field "action" of C2S_TALKTO.
inline constexpr int g_NPCTALKTOACTION_DEF = 0;         // plain click
inline constexpr int g_NPCTALKTOACTION_PROGRESS = 1;    // progress bar ended
inline constexpr int g_NPCTALKTOACTION_FINISHTASK = 2;  // hand the task in
inline constexpr int g_NPCTALKTOACTION_END = 3;         // end the talk
inline constexpr int g_NPCTALKTOACTION_FIGHT = 4;

}  // namespace vuro
