#pragma once

#include <functional>

namespace vuro {

struct VersionCheck {
    std::function<bool()> isWanted;  // asked at every answer: false ends the check silently
    std::function<void()> goOn;      // this version may play, or there is nobody to ask
    std::function<void()> outdated;  // it may not, and the player didn't choose to quit
};

// Asks for the newest version. When no answer comes, the player chooses between another try and quitting.
void checkGameVersion(const VersionCheck& check);

}  // namespace vuro
