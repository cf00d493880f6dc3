#pragma once

namespace vuro {

class Features;

void registerTrials(Features& features);

}  // namespace vuro
