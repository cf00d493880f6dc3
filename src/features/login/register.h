#pragma once

namespace vuro {

class Features;

// Its start opens the first window, so it comes last in the list of features.
void registerLogin(Features& features);

}  // namespace vuro
