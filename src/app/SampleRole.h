#pragma once

namespace vuro {

// Gives the own player a name, a level, a look and some money, so that a window has something to show without a server.
void dressSampleRole();

}  // namespace vuro
