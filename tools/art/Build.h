#pragma once

#include <string>

namespace vuro::art {

// Makes what has changed among the recipes in resFolder/art, and removes the files that no recipe makes any more.
// Faulty recipes are reported on the error stream, and the answer is then false.
bool build(const std::string& resFolder, const std::string& outFolder, bool reportTimes);

}  // namespace vuro::art
