/*
 * Puts the skeletons of a map's configuration into the world and sets the depth of its frame
 * animations. The object of a skeleton is created and placed at once, while the skeleton itself
 * may come later through `mLoadList` and a background read of its picture. Animations are noted by
 * name as their objects are created, and the camera entries look them up afterwards, so that order
 * matters. Both lists hold their objects weakly, and each use first checks that the object still
 * lives.
 */
#include "world/map/extras/MapAnimations.h"

#include <utility>

#include "base/Text.h"
#include "engine/anim/KMAnimationSpine.h"
#include "engine/anim/SheetFile.h"
#include "engine/io/Files.h"
#include "engine/render/TextureCache.h"
#include "engine/world/SceneManager.h"
#include "world/map/extras/DelayedLoads.h"
#include "world/map/extras/MapBackground.h"
#include "world/map/extras/MapSection.h"
#include "world/object/BaseObject.h"
#include "world/object/ObjectSpine.h"

namespace vuro::MapManager {

namespace {

constexpr int kOnBackgroundOrder = 100;
constexpr int kLargestOffset = 1'000'000;

// What a queued load needs, copied out of the section because the load may run after the reader
// has gone. The weak reference lets the object be destroyed meanwhile.
struct BoneSprite {
    Weak<BaseObject> object;
    std::string section, jsonPath, atlasPath, action;
};

std::vector<Weak<BaseObject>> m_mapBoneSprite;
std::map<std::string, Weak<KMBaseObject>, std::less<>> mMapConfigAniList;  // by name
bool spinesPaused = false;

// A destroyed object may still be held somewhere, so a pointer that isn't null doesn't suffice.
bool lives(const KMBaseObject* object) { return object && !object->isDestroyed(); }

void createSkeleton(const BoneSprite& sprite) {
    if (!lives(sprite.object)) return;
    KMAnimationSpine* skeleton = sprite.object->bodySpine()->createBoneSprite(sprite.jsonPath, sprite.atlasPath);
    if (!skeleton) return MapSection::skip(sprite.section, "its skeleton can't be loaded");
    sprite.object->setCustomAction(sprite.action);
    // A skeleton that arrives during a pause was not there when setAllMapSpinePause went through
    // the list.
    if (spinesPaused) skeleton->pause();
}

// The picture is read in the background first. If the map is left meanwhile, the object has gone with it.
void loadSkeletonLater(const BoneSprite& sprite) {
    if (!lives(sprite.object)) return;
    std::string page = SheetFile::imagePath(sprite.atlasPath, SheetFile::read(sprite.atlasPath));
    // Only a ".png" page is read ahead; with another name the skeleton is created directly.
    if (!page.ends_with(".png")) return createSkeleton(sprite);
    // Falls back to the other format of the same picture: "torch.png" becomes "torch.a16".
    if (!Files::exists(page)) page.replace(page.size() - 3, 3, "a16");
    if (!Files::exists(page)) return MapSection::skip(sprite.section, "its picture is missing");
    // The texture itself is not used here; createSkeleton goes by the paths and checks again that
    // the object lives.
    TextureCache::loadInBackground(page, [sprite](const TexturePtr&) { createSkeleton(sprite); });
}

void fixOrder(Node& parent, const Ref<BaseObject>& object, int order) {
    object->m_position2DZ = false;
    parent.add(object, order);
}

void placeBoneSprite(const MapSection& section, const Ref<BaseObject>& object) {
    object->m_ulDrawSceneType = kDrawEverywhere;
    object->m_bNoMaskDraw = true;
    // A missing, zero or negative scale counts as 1.
    object->setScaleBase(static_cast<float>(std::max(section.number("scale", 1), 1)));
    object->SetPixelPos(section.place());
    loadMapNodeNormalInfo(section, *object, true);

    // 0 means no forced order. On the background the forced number is used as it stands; otherwise
    // its sign picks the base, so -5 gives KMZ_MAP_ZORDER - 5 and 5 gives KMZ_SPECIALUI_ZORDER +
    // 5. If no background exists yet, `bgsprite` has no effect.
    const int forced = section.number("forceZOrder");
    if (Node* background = mapBackground(); background && section.number("bgsprite") == 1) {
        fixOrder(*background, object, forced != 0 ? forced : kOnBackgroundOrder);
    } else if (forced != 0) {
        fixOrder(SceneManager::getInstance(), object, forced + (forced < 0 ? KMZ_MAP_ZORDER : KMZ_SPECIALUI_ZORDER));
    }
}

}  // namespace

void loadMapBoneSprite(const KMIniConfig& reader) {
    for (const MapSection& section : MapSection::numbered(reader, "bonesprite")) {
        const Ref<BaseObject> object = BaseObject::createObject("ObjectSpine");
        if (!object) continue;
        placeBoneSprite(section, object);
        // Noted before the skeleton loads, so that releaseMapBoneSprite also reaches an object
        // whose skeleton is still waiting or has failed.
        m_mapBoneSprite.emplace_back(object);
        const BoneSprite sprite{object, section.name(), section.path("jsonpath"), section.path("atlaspath"),
                                section.text("action")};
        if (m_mapDelayLoad) {
            mLoadList.push_back({.load = [sprite] { loadSkeletonLater(sprite); }, .heavy = true});
        } else {
            createSkeleton(sprite);
        }
    }
}

void releaseMapBoneSprite() {
    // The list is emptied first, so nothing that destroyObject sets off can change it during the
    // loop.
    for (const auto& object : std::exchange(m_mapBoneSprite, {})) {
        if (lives(object)) object->destroyObject();
    }
}

void setAllMapSpinePause(bool paused) {
    spinesPaused = paused;
    for (const auto& object : m_mapBoneSprite) {
        // Null while the skeleton is still to come; `spinesPaused` covers that case.
        KMAnimationSpine* skeleton = lives(object) ? object->bodySpine()->mSpriteSpine() : nullptr;
        if (skeleton) paused ? skeleton->pause() : skeleton->resume();
    }
}

void OnAfterMapObjectCreated(KMBaseObject& object, const MapAnimation& animation) {
    // Of two animations with the same name, the later one takes the entry.
    mMapConfigAniList[animation.animateName] = &object;
}

void updateMapAnimationCamera(const KMIniConfig& reader) {
    for (const MapSection& entry : MapSection::numbered(reader, "anicamera")) {
        // An entry reads: name, depth class and, if wanted, an offset. With fewer than two fields
        // it is skipped like an unknown name.
        const auto fields = split(reader.GetString("anicamera", entry.name()), ",");
        const auto found = fields.size() < 2 ? mMapConfigAniList.end() : mMapConfigAniList.find(trim(fields[0]));
        if (found == mMapConfigAniList.end() || !lives(found->second)) {
            entry.skip("it names no animation with a depth class");
            continue;
        }
        const int offset =
            fields.size() > 2 ? std::clamp(Value(fields[2]).toInt(), -kLargestOffset, kLargestOffset) : 0;
        found->second->m_iDeepOffset = offset * KMZ_POSZSCALEYDEFAULT;
        found->second->SetBaseDeep(baseDeepOf(trim(fields[1])));
    }
}

void forgetMapAnimations() { mMapConfigAniList.clear(); }

}  // namespace vuro::MapManager
