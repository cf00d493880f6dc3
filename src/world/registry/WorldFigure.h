#pragma once

namespace vuro {

// From here on the figures in windows are world objects.
void supplyFigures();

}  // namespace vuro
