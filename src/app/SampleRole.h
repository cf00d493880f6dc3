#pragma once

namespace vuro {

// Gives the own player a name, a level, a look, skills and money: something for windows to show without a server.
void dressSampleRole();

}  // namespace vuro
