#pragma once

namespace vuro {

class Features;

void registerBattle(Features& features);
void registerCommands(Features& features);  // a part of it

}  // namespace vuro
