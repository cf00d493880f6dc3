#pragma once

namespace vuro {

class Features;

void registerTeams(Features& features);
void registerDungeonRooms(Features& features);

}  // namespace vuro
