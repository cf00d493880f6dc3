#pragma once

namespace vuro {

class Features;

void registerHome(Features& features);

}  // namespace vuro
