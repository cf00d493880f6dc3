#pragma once

namespace vuro {

class Features;

void registerSweep(Features& features);

}  // namespace vuro
