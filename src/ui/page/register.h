#pragma once

namespace vuro {

class Features;

void registerPages(Features& features);

}  // namespace vuro
