#pragma once

#include "art/Job.h"

namespace vuro::art {

// Always writes WAV, whatever the extension: encoding is slow, and the client tells formats by their content.
void makeSound(Job& job);

}  // namespace vuro::art
