#pragma once

namespace vuro {

class Features;

// The objects on the map with their messages, walking, touches on the map, and the team.
void registerObjectRegistry(Features& features);

}  // namespace vuro
