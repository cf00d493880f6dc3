#pragma once

#include "config/world/maps/NpcInfoConf.h"

// The NPCs that only the holder of their task sees. NpcInfoConf::getDataById finds them too.
namespace vuro::TaskNpcConf {

inline constexpr int kFirstId = 250000;
inline constexpr int kFallenNovice = 250236, kFallenPrince = 517834;  // lie on the ground
inline constexpr int kNextBeside = 100000;  // from an NPC's id to that of the next one who stands beside him
constexpr int idFor(int taskId) { return 300000 + taskId; }
constexpr bool standsBeside(int npcId, int taskId) {
    return npcId > idFor(taskId) && (npcId - idFor(taskId)) % kNextBeside == 0;
}

// No figure: whoever has it puts the whole map under water.
inline constexpr int kFloodBody = 1000534;

std::span<const NpcRow> data();

}  // namespace vuro::TaskNpcConf
