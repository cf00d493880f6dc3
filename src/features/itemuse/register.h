#pragma once

namespace vuro {

class Features;

void registerItemUse(Features& features);

}  // namespace vuro
