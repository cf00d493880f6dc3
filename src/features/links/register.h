#pragma once

namespace vuro {

class Features;

// Links, the server's screen keys, and the gates before them.
void registerLinks(Features& features);

}  // namespace vuro
