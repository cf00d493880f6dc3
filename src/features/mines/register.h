#pragma once

namespace vuro {

class Features;

void registerMines(Features& features);

}  // namespace vuro
