#pragma once

namespace vuro {

class Features;

void registerCells(Features& features);

}  // namespace vuro
