/*
 * Puts the particle systems of a map into the shared object layer and remembers them for hiding
 * and removal. Loading appends to the list, so the previous map's systems have to be released
 * first.
 */
#include "world/map/extras/MapParticles.h"

#include <utility>

#include "engine/sprite/ParticleSystem.h"
#include "engine/world/DRObjectManager.h"
#include "world/map/extras/MapSection.h"

namespace vuro::MapManager {

namespace {

// Weak, since a system removes itself when it has finished.
std::vector<Weak<ParticleSystem>> systems;

}  // namespace

void loadMapParticle(const KMIniConfig& reader) {
    for (const MapSection& section : MapSection::numbered(reader, "particle")) {
        const Ref<ParticleSystem> system = ParticleSystem::load(section.path("path"));
        if (!system) {
            section.skip("its path names no particle system");
            continue;
        }
        system->setRemoveWhenFinished(true);
        system->setPosition(section.place());
        DRObjectManager::getInstance().add(system);
        // Comes after setPosition, because the depth may be worked out from the position.
        loadMapNodeNormalInfo(section, *system, true);
        systems.emplace_back(system);
    }
}

void releaseMapParticle() {
    // The list is emptied before the first removal, so nothing set off by a removal meets a
    // half-cleared list.
    for (const auto& system : std::exchange(systems, {})) {
        if (system) system->remove();
    }
}

void showMapParticles(bool shown) {
    for (const auto& system : systems) {
        if (system) system->setVisible(shown);
    }
}

}  // namespace vuro::MapManager
