/*
 * Builds bodies for windows, apart from the registered objects of the map. createUIObject takes 3D
 * models only, dresses them and centres them in a parent, by default inside a clipping frame.
 * createFightUIObject also accepts bodies of other kinds and hands the dressed object to its
 * caller, and createUIObjectNoDress leaves out hair and clothes.
 */
#include "world/registry/UIObjects.h"

#include <algorithm>

#include "config/world/BodyIds.h"
#include "world/object/BodyClips.h"
#include "world/registry/Outfit.h"

namespace vuro::ObjectMng {

namespace {

constexpr float kLeastClipSide = 512, kClipBelow = 100;
constexpr int kTowardsViewer = 2;

// Answers the node inside the frame that lies over the parent.
Node& addClipFrame(Node& parent, int order) {
    // A parent of 300 by 400 gets a frame of 512 by 512 at (-106, -100), since 400 + 100 is still
    // under the least side. The inner node sits at (106, 100) in it, so a child's coordinates mean
    // the same as in the parent.
    const Size size{std::max(kLeastClipSide, parent.width()), std::max(kLeastClipSide, parent.height() + kClipBelow)};
    Node& frame = *parent.add(make<Node>(size), order);
    frame.setClipping(true);
    frame.setPosition((parent.width() - size.width) / 2, -kClipBelow);
    Node& inner = *frame.add(make<Node>(parent.size()));
    inner.setPosition(-frame.position());
    return inner;
}

void showBare(KMBaseObject& object, int body, int action, int dir) {
    object.m_iLoadAniType = ELoadAni_Sync;
    object.m_ulDrawSceneType = kDrawOnMap | kDrawInFight;
    object.SetBodyInfo(body, action, dir);
}

}  // namespace

// The plain pointer is good only while the parent holds the object, because the local reference
// ends with the call.
BaseObject* createUIObject(Node* parent, int body, const UIObjectOptions& options) {
    if (!parent) return nullptr;
    const int model = BodyClips::convert3DBody(body);
    const ObjectKind kind = BaseObject::getObjectType(model);
    if (kind.code != OBJECT_TYPE_3D) return nullptr;
    const Ref<BaseObject> object = BaseObject::createObject(
        kind, model, 0, options.async ? ELoadAni_Async : ELoadAni_Sync, BaseObject::Creation::createUIBaseObject);
    if (!object) return nullptr;
    object->m_iObjType = EObjectType_USControls;
    object->SetBodyInfo(KMBaseObject::kKeep, options.action.value_or(EAction_IDLE),
                        options.dir.value_or(kTowardsViewer));

    Outfit::wearHairAndClothes(*object, model);

    const int order = options.order.value_or(0);
    options.noClip ? parent->add(object, order) : addClipFrame(*parent, order).add(object);
    // Centres the middle of the body, not its base. With the centre 80 above the base and a parent
    // of 300 by 400, the base goes to (150, 120) and the centre to (150, 200).
    const BaseObject::Point3 base = object->GetObjectBasePoint(), center = object->GetObjectCenterPoint();
    object->setPosition(parent->width() / 2 - (center.x - base.x), parent->height() / 2 - (center.y - base.y));
    return object.get();
}

Ref<BaseObject> createFightUIObject(int body, int action, int dir) {
    // A role's body is swapped for its model first, so that the kind, the creation and the clothes
    // all go by the same body; a role number of 0 leaves it as given.
    if (const int role = roleNumber(body)) body = roleBodyModel(role);
    const ObjectKind kind = BaseObject::getObjectType(body);
    const bool isModel = kind.code == OBJECT_TYPE_3D;
    Ref<BaseObject> object = BaseObject::createObject(
        kind, body, 0, ELoadAni_Sync,
        isModel ? BaseObject::Creation::createUIBaseObject : BaseObject::Creation::createUIObject);
    if (!object) return nullptr;
    isModel ? object->SetBodyInfo(body, action, dir) : showBare(*object, body, action, dir);
    Outfit::wearHairAndClothes(*object, body);
    return object;
}

Ref<KMBaseObject> createUIObjectNoDress(int body, int action, int dir) {
    Ref<KMBaseObject> object = KMObject::createUIObject();
    showBare(*object, body, action, dir);
    return object;
}

}  // namespace vuro::ObjectMng
