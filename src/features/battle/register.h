#pragma once

namespace vuro {

class Features;

void registerBattle(Features& features);

}  // namespace vuro
