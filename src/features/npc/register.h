#pragma once

namespace vuro {

class Features;

void registerNpcs(Features& features);

}  // namespace vuro
