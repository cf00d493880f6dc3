#pragma once

#include "features/links/Link.h"

// All answer false when they have refused.
namespace vuro {

bool followLink(std::string_view key, std::string_view extra, std::optional<int> taskId);

bool openLinkedScreen(const Link& link);  // "ui"
bool walkToNpc(const Link& link);         // "npc"
bool walkToCell(const Link& link);        // "map"

bool startHunt();  // for phantom demons
void cancelHunt();

}  // namespace vuro
