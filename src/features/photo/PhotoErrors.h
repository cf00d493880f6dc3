#pragma once

#include <string_view>

#include "features/photo/GetPhotoManager.h"

namespace vuro::GetPhotoManager {

inline constexpr int kPickNotStarted = 100000, kGivenUp = 2400;

// From a status text, "CODE,DETAIL"; the detail may start with a sub-code and a comma.
Result uploadFailure(std::string_view status);
Result downloadFailure(std::string_view status);

}  // namespace vuro::GetPhotoManager
