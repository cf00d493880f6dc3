#pragma once

namespace vuro {

class Features;

void registerChat(Features& features);

}  // namespace vuro
