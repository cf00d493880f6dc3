#pragma once

namespace vuro {

class Features;

void registerBaby(Features& features);

}  // namespace vuro
