#pragma once

namespace vuro {

class Features;

void registerQuickUse(Features& features);

}  // namespace vuro
