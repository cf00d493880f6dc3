/*
 * Keeps the set of open functions and signals after it has been changed.
 */
#include "model/gates/OpenFunctions.h"

#include "model/player/OwnPlayer.h"

namespace vuro {

OpenFunctions& openFunctions() {
    static OpenFunctions functions;
    return functions;
}

void OpenFunctions::setOpen(std::span<const int> ids) {
    // Ids are only added, so a shorter list closes nothing; that takes reset().
    openFunList.insert(ids.begin(), ids.end());
    // Level 40 adds the entry for 30 but not that for 52.
    for (const auto& [level, id] : kByLevel) {
        if (OwnPlayer::getInstance().getSelfLevel() >= level) openFunList.insert(id);
    }
    changed();
}

void OpenFunctions::open(int id) {
    openFunList.insert(id);
    changed();
    opened(id);
}

void OpenFunctions::reset() {
    openFunList.clear();
    changed();
}

}  // namespace vuro
