#pragma once

namespace vuro {

class Features;

void registerDuels(Features& features);

}  // namespace vuro
