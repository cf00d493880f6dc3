#pragma once

namespace vuro {

class Features;

void registerChests(Features& features);

}  // namespace vuro
