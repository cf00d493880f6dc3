#pragma once

namespace vuro {

class Features;

void registerHouse(Features& features);

}  // namespace vuro
