#pragma once

namespace vuro {

class Features;

// The handlers of the connection itself: `scriptProtocol`, `reloginUser`, the chat lines and the route table.
void registerNetwork(Features& features);

}  // namespace vuro
