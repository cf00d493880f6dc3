#pragma once

namespace vuro {

class Features;

void registerSettings(Features& features);

}  // namespace vuro
