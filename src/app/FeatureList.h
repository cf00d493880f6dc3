#pragma once

namespace vuro {

// Registers every feature, in order, and then starts them. One that fails is reported, and the next one goes on.
void startFeatures();

}  // namespace vuro
