#pragma once

namespace vuro {

class Features;

void registerVoice(Features& features);

}  // namespace vuro
