#pragma once

namespace vuro {

class Features;

void registerMissions(Features& features);

}  // namespace vuro
