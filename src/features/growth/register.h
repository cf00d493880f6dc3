#pragma once

namespace vuro {

class Features;

void registerGrowth(Features& features);

}  // namespace vuro
