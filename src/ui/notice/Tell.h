#pragma once

#include <string_view>

namespace vuro {

// A floating message in the middle of the screen. It is markup: escape what another player typed.
void tell(std::string_view text);

}  // namespace vuro
