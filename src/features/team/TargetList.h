#pragma once

#include <functional>

#include "model/team/TeamRequests.h"

namespace vuro {

class ListView;

// A button for each target that the player's level has reached, named "targetTYPE_SUBTYPE".
void fillTargetList(ListView& list, TeamTarget chosen, std::string_view textForNone,
                    const std::function<void(TeamTarget)>& onChoice);

}  // namespace vuro
