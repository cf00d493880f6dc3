#pragma once

namespace vuro {

class Features;

void registerItemMessages(Features& features);

}  // namespace vuro
