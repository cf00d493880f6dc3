#include "config/tasks/MissionEntryConf.h"

#include "config/Table.h"
#include "core/constants/Missions.h"

namespace vuro {
namespace {

constexpr MissionRow kRows[] = {
    {100004, "英灵问世·初出茅庐"},
    {100005, "英灵问世·山道遇劫"},
    {100006, "英灵问世·酒肉和尚", g_MISSION_TYPE_NORMAL_BOSS, 11},
    {100007, "英灵问世·荒宅夜灯"},
    {100008, "英灵问世·古树成精"},
    {100009, "英灵问世·景阳猛虎", g_MISSION_TYPE_NORMAL_BOSS, 12},
    {100010, "英灵问世·幽谷狐影"},
    {100011, "英灵问世·黑衣来客"},
    {100012, "英灵问世·雪岭悲歌", g_MISSION_TYPE_NORMAL_BOSS, 13},
    {100017, "英灵问世·酒肉和尚(精英)", g_MISSION_TYPE_ELITE_BOSS, 11},
    {100018, "英灵问世·景阳猛虎(精英)", g_MISSION_TYPE_ELITE_BOSS, 12},
    {100019, "英灵问世·雪岭悲歌(精英)", g_MISSION_TYPE_ELITE_BOSS, 13},
    {100021, "英灵问世·江底恶蛟", g_MISSION_TYPE_NORMAL_HIDE, 14},
    {100022, "英灵问世·江底恶蛟(精英)", g_MISSION_TYPE_ELITE_HIDE, 14},
};
static_assert(Table::isSorted(kRows, &MissionRow::index));

}  // namespace

std::span<const MissionRow> MissionEntryConf::data() { return kRows; }

const MissionRow* MissionEntryConf::getDataByIndex(int index) { return Table::find(kRows, index, &MissionRow::index); }

}  // namespace vuro
