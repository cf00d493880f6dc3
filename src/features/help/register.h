#pragma once

namespace vuro {

class Features;

void registerHelp(Features& features);

}  // namespace vuro
