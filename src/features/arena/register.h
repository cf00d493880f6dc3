#pragma once

namespace vuro {

class Features;

void registerArena(Features& features);

}  // namespace vuro
