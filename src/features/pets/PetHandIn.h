#pragma once

#include <optional>

namespace vuro {

// A task that waits for the player to choose a pet to hand in.
struct PetHandIn {
    int taskId = 0;
    int requiredId = 0;  // the kind of pet
    bool colourChanged = false;
};

// Set while the pet window is open for one.
inline std::optional<PetHandIn> pendingPetHandIn;

}  // namespace vuro
