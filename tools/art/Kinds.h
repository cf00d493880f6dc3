#pragma once

#include "art/Job.h"

namespace vuro::art {

// Makes the job's files in the way that its recipe's "kind", or else the extension of its path, asks for.
void make(Job& job);

}  // namespace vuro::art
