#pragma once

namespace vuro {

class Features;

// The tip units by their names, and the notice layer's share in a relogin.
void registerTips(Features& features);

}  // namespace vuro
