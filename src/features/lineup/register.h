#pragma once

namespace vuro {

class Features;

void registerLineUps(Features& features);

}  // namespace vuro
