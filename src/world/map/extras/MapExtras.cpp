/*
 * Applies the extension sections of a map file when a map is entered and takes their results down
 * again before the next one. loadMapInfo reads the "ext" section itself and passes the reader to
 * the loaders of lights, particles and skeletons, all between stopping and restarting the delayed
 * loads. The sky comes near the end because it depends on m_mapInSky, which was set from the same
 * section. Independently of that, a map of keyed calls lets other code run something after a map
 * has loaded.
 */
#include "world/map/extras/MapExtras.h"

#include "engine/world/DRObjectManager.h"
#include "world/Memory.h"
#include "world/fly/FlyManager.h"
#include "world/map/MazeTiles.h"
#include "world/map/extras/MapAnimations.h"
#include "world/map/extras/MapBackground.h"
#include "world/map/extras/MapLights.h"
#include "world/map/extras/MapParticles.h"
#include "world/map/extras/MapSection.h"
#include "world/object/BodyEffect3D.h"
#include "world/object/Object3D.h"
#include "world/registry/ObjectMng.h"

namespace vuro::MapManager {

namespace {

std::map<std::string, std::function<void()>, std::less<>> m_lsAfterLoadMapCall;

// 10000 marks a missing key, so that 0 remains a speed a map can ask for. -9999 is kept, while
// -10000 or 10000 gives the usual speed.
int cloudSpeed(const MapSection& ext, std::string_view key, int usual) {
    constexpr int kTooFast = 10000;
    const int speed = ext.number(key, kTooFast);
    return std::abs(speed) < kTooFast ? speed : usual;
}

void showSky(const MapSection& ext) {
    using namespace FlyManager;
    changeSkySpeed(Clouds::High, cloudSpeed(ext, "cloudxspeed", 32), cloudSpeed(ext, "cloudyspeed", -24));
    changeCloudTexture(Clouds::High, ext.number("skytype") == 1 ? m_skyRawTextureLow : m_skyRawTexture);
    showMapSky(m_mapInSky || ObjectMng::isSelfFlying());
}

}  // namespace

void loadMapInfo(std::string_view path, int cellX, int cellY) {
    // Reset ahead of the path check: without a path it stays false, whereas a file that lacks
    // "gridTrans" turns it on through the default of 1.
    mIsGridTrans = false;
    if (path.empty()) return;
    // If no reader can be made, an empty one takes its place, so the loaders still run and clear
    // what they replace. It must live to the end of the function, as the sections refer to it.
    const KMIniConfig reader = KMIniConfig::create(path).value_or(KMIniConfig());
    const MapSection ext(reader, "ext");
    m_mapInSky = ext.number("skymap") == 1;
    mIsGridTrans = ext.number("gridTrans", 1) != 0;

    stopDelayedLoads();
    loadMapBG(ext.path("mapbg"), ext.number("mapbgwidth"), ext.number("mapbgheight"), centerOf({cellX, cellY}),
              ext.number("bgzorder"));
    loadMapLight(reader);
    loadMapParticle(reader);
    loadMapBoneSprite(reader);
    updateMapAnimationCamera(reader);
    showSky(ext);
    startDelayedLoads();
}

void releaseMapInfo() {
    stopDelayedLoads();
    releaseMapParticle();
    releaseMapLight();
    releaseMapBoneSprite();
    forgetMapAnimations();
    releaseFixMapTile();
    releaseFixMapPassTile();
    CheckMemAndClear({}, false, true, true, kModelCache | kClipCache | kSkeletonCache | kResourceCache);
}

void resetCacheInfo() {
    for (KMBaseObject* each : DRObjectManager::getInstance().getAllBaseObjectList()) {
        if (const BaseObject* object = BaseObject::of(each)) BodyEffect3D::restartBody3DEffect(*object);
    }
}

bool registerAfterLoadMapCall(std::string key, std::function<void()> call) {
    if (key.empty()) return false;
    m_lsAfterLoadMapCall[std::move(key)] = std::move(call);
    return true;
}

bool unregisterAfterLoadMapCall(std::string_view key) { return m_lsAfterLoadMapCall.erase(std::string(key)) > 0; }

// A call may register and unregister, itself too.
void afterLoadMapCall() {
    // Walks a copy, so changes to the map cannot break the loop. A call that an earlier one
    // unregistered is skipped by the lookup, and one registered meanwhile waits for the next map.
    // The order is that of the keys, not of registration.
    for (const auto calls = m_lsAfterLoadMapCall; const auto& [key, call] : calls) {
        if (call && m_lsAfterLoadMapCall.contains(key)) guarded(key, call);
    }
}

}  // namespace vuro::MapManager
