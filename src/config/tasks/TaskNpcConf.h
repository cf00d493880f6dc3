#pragma once

#include "config/world/maps/NpcInfoConf.h"

// The NPCs that only the holder of their task sees. NpcInfoConf::getDataById finds them too.
namespace vuro::TaskNpcConf {

inline constexpr int kFirstId = 250000;
inline constexpr int kFallenNovice = 250236;  // lies on the ground
constexpr int idFor(int taskId) { return 300000 + taskId; }

std::span<const NpcRow> data();

}  // namespace vuro::TaskNpcConf
