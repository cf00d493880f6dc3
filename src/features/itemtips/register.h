#pragma once

namespace vuro {

class Features;

void registerItemTips(Features& features);

}  // namespace vuro
