#pragma once

namespace vuro {

class Features;

void registerTargets(Features& features);

}  // namespace vuro
