#pragma once

namespace vuro {

class Features;

void registerInstances(Features& features);

}  // namespace vuro
