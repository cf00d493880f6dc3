#pragma once

namespace vuro {

class Features;

void registerGuide(Features& features);

}  // namespace vuro
