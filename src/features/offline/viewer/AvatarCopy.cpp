/*
 * Copies the avatar through a Snapshot of its values. cloneAvatar builds a second figure at once
 * and leaves control where it was. rebuildAvatar destroys the original, waits a moment, and then
 * builds its successor from freshly loaded resources and hands it control.
 */
#include "features/offline/viewer/AvatarCopy.h"

#include "core/KMTimer.h"
#include "engine/model/ModelCache.h"
#include "engine/render/TextureCache.h"
#include "features/offline/localtest.h"
#include "world/registry/ObjectMng.h"

namespace vuro::viewer {

namespace {

constexpr double kRebuildSeconds = 0.1;

// Holds plain values and no pointer to the object, so it stays valid after the avatar is
// destroyed.
struct Snapshot {
    explicit Snapshot(const BaseObject& object)
        : update_pos(object.position()),
          update_bodyId(object.m_iBodyId),
          update_actionId(object.IsInMove() ? EAction_IDLE : object.m_iActionId),  // the copy has no path
          update_faceDir(object.m_iFaceDir),
          update_size(object.scale().x),
          pathBlock(object.m_ucPathBlock) {
        // The body has its own field, so slots start after it; empty ones are left out.
        for (int slot = OBJECTBODY_BODY + 1; slot < BaseObject::kPartSlots; ++slot) {
            if (const int id = object.GetBodyPartId(slot); id > 0) update_partIdList[slot] = id;
        }
    }

    BaseObject* build(int loadType) const {
        const auto object = BaseObject::createObject(OBJECT_TYPE_AUTO, update_bodyId, KMZ_OBJECT_DEFZORDER, loadType);
        if (!object) return nullptr;
        object->SetPixelPos(update_pos);
        for (const auto& [slot, id] : update_partIdList) object->SetBodyPartId(slot, id);
        // The body was set at creation and is kept; only action and direction change here.
        object->SetBodyInfo(BaseObject::kKeep, update_actionId, update_faceDir);
        object->m_iObjType = EObjectType_Player;
        object->m_ucPathBlock = pathBlock;
        object->setScale(update_size);
        return ObjectMng::registerObject(object);
    }

    Vec2 update_pos;
    int update_bodyId, update_actionId, update_faceDir;
    float update_size;
    uint8_t pathBlock;
    std::map<int, int> update_partIdList;
};

void dropCaches() {
    ModelCache::removeUnused();
    TextureCache::removeAll();
}

void updateSelfCallback(const Snapshot& snapshot) {
    if (ObjectMng::getSelfObject()) return;  // a map load has brought a new avatar
    // The caches are dropped again because the old avatar still held its model during the first
    // pass; now that model is unused too.
    dropCaches();
    if (BaseObject* const avatar = snapshot.build(ELoadAni_Sync)) localtest::takeOver(*avatar);
}

}  // namespace

void cloneAvatar(const BaseObject& avatar) {
    if (BaseObject* const clone = Snapshot(avatar).build(ELoadAni_Async)) clone->mLightCanEffect = true;
}

void rebuildAvatar(BaseObject& avatar) {
    dropCaches();
    // Must be taken before the avatar is destroyed; the reference is not to be used afterwards.
    const Snapshot snapshot(avatar);
    ObjectMng::destroyObject(&avatar);
    KMTimer::delayCall("localtestUI_Updateself", kRebuildSeconds, [snapshot] { updateSelfCallback(snapshot); });
}

}  // namespace vuro::viewer
