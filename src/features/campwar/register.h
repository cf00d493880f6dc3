#pragma once

namespace vuro {

class Features;

void registerCampWar(Features& features);

}  // namespace vuro
