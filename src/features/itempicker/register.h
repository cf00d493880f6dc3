#pragma once

namespace vuro {

class Features;

void registerItemPickers(Features& features);

}  // namespace vuro
