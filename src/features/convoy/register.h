#pragma once

namespace vuro {

class Features;

void registerConvoy(Features& features);

}  // namespace vuro
