/*
 * Runs a figure whose drawing is left to an exchangeable body, mObjectProc, made of frames, a 3D
 * model or a skeleton. createObject builds the bare figure first and then sets its body id.
 * Changes of body, action, face and place arrive in the onEvent methods, which update the body and
 * then, where they are concerned, the components. setKind swaps the body and is the one place that
 * keeps objectType and mObjectProc in step.
 */
#include "world/object/BaseObject.h"

#include "config/world/BodyIds.h"
#include "config/world/roles/JobClassConf.h"
#include "core/constants/NodeTags.h"
#include "core/constants/Screen.h"
#include "engine/Background.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "world/object/Object3D.h"
#include "world/object/ObjectSpine.h"
#include "world/object/ObjectSurroundings.h"
#include "world/object/PartSprite.h"

namespace vuro {

namespace {

constexpr std::pair<int, std::string_view> kKindNames[] = {
    {OBJECT_TYPE_2D, "Object2D"}, {OBJECT_TYPE_3D, "Object3D"}, {OBJECT_TYPE_SPINE, "ObjectSpine"}};

constexpr int kDecorationTags[] = {OWNERNAME_TAG, NICKNAME_TAG, TITLENAME_TAG, TITLENAME_TAGEFF,
                                   KFDLD_TAG,     FACNAME_TAG,  HEADMG_TAG,    STATUSICON_TAG,
                                   FNIMG_TAG,     TALK_TAG,     LEADER_TAG};

// Each limit belongs to the kind that begins there, so kFirst3DBody itself is 3D. Ids from 0 down
// or from kEndOfBodies up give 0, which onEvent takes as no reason to change the kind.
int kindOfBody(int64_t body) {
    if (body <= 0 || body >= kEndOfBodies) return 0;
    return body < kFirst3DBody ? OBJECT_TYPE_2D : body < kFirstSkeletonBody ? OBJECT_TYPE_3D : OBJECT_TYPE_SPINE;
}

// A row for the exact body id wins over the one for its role number. The result may still be null.
const JobClassRow* jobRowOf(const BaseObject& object) {
    const JobClassRow* row = JobClassConf::getClass(object.m_iBodyId);
    return row ? row : JobClassConf::getClass(roleNumber(object.m_iBodyId));
}

}  // namespace

ObjectKind::ObjectKind(std::string_view name) {
    // An unlisted name gives code 0, and name() turns an unlisted code into an empty text.
    const auto found = std::ranges::find(kKindNames, name, &std::pair<int, std::string_view>::second);
    code = found == std::end(kKindNames) ? 0 : found->first;
}

std::string_view ObjectKind::name() const {
    const auto found = std::ranges::find(kKindNames, code, &std::pair<int, std::string_view>::first);
    return found == std::end(kKindNames) ? "" : found->second;
}

std::string_view BaseObject::getObjectType(int64_t body) { return ObjectKind(kindOfBody(body)).name(); }

BaseObject::CameraInfo BaseObject::getObjectCameraInfo(ObjectKind kind, int body, int z) {
    if (kind.code == OBJECT_TYPE_AUTO) kind = body < kFirst3DBody ? OBJECT_TYPE_2D : OBJECT_TYPE_3D;
    // At z 0 or below, the shadow goes KMZ_OBJECT_ZORDEROFFSET beneath the body, so it follows a
    // figure placed behind the others. Above 0 it takes the common shadow layer.
    return {.kind = kind, .bodyZ = z, .shadowZ = z <= 0 ? z - KMZ_OBJECT_ZORDEROFFSET : KMZ_SHADOW_DEFZORDER};
}

int BaseObject::getObjectZOrder(float x, float y, int base) { return base + convertPosXYToZ(x, y); }

BaseObject::BaseObject() { setKind(OBJECT_TYPE_2D); }

BaseObject::~BaseObject() = default;

Ref<BaseObject> BaseObject::createBare(const CameraInfo& info, Creation creation) {
    const auto object = make<BaseObject>();
    // The requested kind is kept: onEvent picks a kind from the body id only while this flag is
    // set.
    object->kindFollowsBody_ = false;
    object->setKind(info.kind.code);
    introduce(object, creation == Creation::OnMap);
    object->m_bUseFollowTargetSpeed = true;
    object->setScaleBase(1.f / g_SceneManager_ScaleBase);
    object->mBodyBaseZOrder = info.bodyZ;
    object->mShadowBaseZOrder = info.shadowZ;
    object->SetBaseDeep(info.bodyZ);
    object->initObject();
    object->updateZorder();
    // Must stay last, as it overwrites the depth, order and scale base set above for the map.
    if (creation == Creation::createUIBaseObject) setUIObject(object.get());
    return object;
}

Ref<BaseObject> BaseObject::createObject(ObjectKind kind, int body, int z, int loadType, Creation creation) {
    const auto object = createBare(getObjectCameraInfo(kind, body, z), creation);
    // Set ahead of SetBodyInfo, which is where the body comes in.
    object->m_iLoadAniType = loadType;
    if (body <= 0) return object;
    object->SetBodyInfo(body, EAction_IDLE, 2);
    // A 2D figure on the map that still has no body at this point is destroyed, and the caller
    // gets null. Other kinds, and figures for the UI, are returned even without a body.
    if (object->objectType != OBJECT_TYPE_2D || creation != Creation::OnMap || object->hasBody()) return object;
    object->destroy();
    return nullptr;
}

Ref<BaseObject> BaseObject::createObjectEx(ObjectKind kind, int body, int z, int loadType) {
    // The load type is honoured for frame bodies; the other kinds are given ELoadAni_Sync instead.
    const bool hasFrames = getObjectCameraInfo(kind, body, z).kind.code == OBJECT_TYPE_2D;
    return createObject(kind, body, z, hasFrames ? loadType : ELoadAni_Sync);
}

void BaseObject::setKind(int code) {
    // The constructor comes here with no body yet, hence the null check. A body that does not
    // exist yet is simply replaced below, without the delay.
    if (mObjectProc && mObjectProc->exists()) {
        mObjectProc->releaseObject();
        // Through the frame: the change may come from one of that body's own events.
        Background::post([held = std::shared_ptr(std::move(mObjectProc))] {});
    }
    // Must be set before body3D() is used below, since that casts mObjectProc by this code.
    objectType = code;
    if (code == OBJECT_TYPE_3D) {
        mObjectProc = std::make_unique<Object3D>(*this);
        if (mbUIObject) body3D()->setDefRotationX(Object3D::kScreenRotationX);
    } else if (code == OBJECT_TYPE_SPINE) {
        mObjectProc = std::make_unique<ObjectSpine>(*this);
    } else {
        mObjectProc = std::make_unique<Object2D>(*this);
    }
}

// The static cast is valid because setKind changes the code and the body together; null tells
// callers that the figure is of another kind.
Object3D* BaseObject::body3D() const {
    return objectType == OBJECT_TYPE_3D ? static_cast<Object3D*>(mObjectProc.get()) : nullptr;
}

ObjectSpine* BaseObject::bodySpine() const {
    return objectType == OBJECT_TYPE_SPINE ? static_cast<ObjectSpine*>(mObjectProc.get()) : nullptr;
}

void BaseObject::initObject() {
    mObjType = mLevel = mFunId = mRealBodyId = mountId = wingId = 0;
    mCharId = mRealOid = mOwnerOid = 0;
    mShowName.clear();
    mFacName.clear();
    mAbility = {};
    mShadowScaleBase = 1;
    mHidePartVal = mHideRiderVal = 0;
    // Keys that still hide the figure are taken back through setObjectHideKey, where the values
    // above are just zeroed.
    if (mHideValue) setObjectHideKey(mHideValue, false);
    m_iHeadY = 80;
    m_fSpeed = OBJECT_SPEED_DEFAULT;
    AddNotifyObjMsg(EMessageObjectTouchObject | EMessageObjectMove);
}

// The order matters: the figure leaves its leader and stops first, and components hear of the
// reset while ids and names still stand. initObject wipes those at the end.
void BaseObject::resetBaseObject() {
    if (leader()) leader()->DelFollower(this);
    StopMove();
    SetBodyInfo(kKeep, SceneManager::IsInFight() ? EAction_COMBATIDLE : EAction_IDLE, 1);
    tellComponents(&ObjectComponent::onReset);
    for (const int tag : kDecorationTags) removeChild(tag);
    initObject();
}

void BaseObject::releaseObject() {
    mObjectProc->releaseObject();
    if (!body3D()) return;
    mActionId = m_iActionId;
    mJob = mLevel = mBodyMountId = 0;
}

// Components are told first, while the body is still there for them to use.
void BaseObject::onDestroyed() {
    tellComponents(&ObjectComponent::onDestroyed);
    mObjectProc->releaseObject();
}

// Turns a map figure into one for the screen: it leaves the object layer, depth and order become
// 0, and the scale base becomes 1. The defaults of the job row come last, so they act on a figure
// already prepared.
void BaseObject::setUIObject(BaseObject* object, bool useJobDefaults) {
    if (!object) return;
    // Through the frame, so that a caller with a plain pointer can still add it to a node.
    if (object->parent() == &DRObjectManager::getInstance()) Background::post([held = object->detach()] {});
    object->mbUIObject = object->m_bNoMaskDraw = true;
    object->mLightCanEffect = object->m_position2DZ = false;
    object->m_ulDrawSceneType = kDrawOnScreens;
    object->setDepth(0);
    object->setOrder(0);
    object->figureNode().setOrder(0);
    object->setAllNodeOpacity(255);
    object->setScaleBase(1);
    if (Object3D* body = object->body3D()) body->setDefRotationX(Object3D::kScreenRotationX);

    const JobClassRow* row = useJobDefaults ? jobRowOf(*object) : nullptr;
    if (!row) return;
    if (row->defUISize > 0) object->setObjectScale(row->defUISize);
    // 0 is a valid direction here, unlike size and speed, where 0 means that the row has no
    // default. Values outside 0 to 7 leave the face as it is.
    if (row->defUIFace >= 0 && row->defUIFace <= 7) object->setFaceDir(row->defUIFace);
    if (row->defUISpeed > 0) object->m_animationSpeed = row->defUISpeed;
    if (row->defUIAction < EAction_IDLE || row->defUIAction > EAction_MAGIC) return;
    object->markActionReplaced();
    object->setActionId(row->defUIAction);
}

void BaseObject::setUIObjectSize(BaseObject* object, std::string_view key) {
    const JobClassRow* row = object && !key.empty() ? jobRowOf(*object) : nullptr;
    if (!row) return;
    // The first entry for this window with a positive scale wins; without one the figure keeps its
    // scale.
    const auto size =
        std::ranges::find_if(row->uiSize, [key](const auto& one) { return one.window == key && one.scale > 0; });
    if (size != row->uiSize.end()) object->setObjectScale(size->scale);
}

// noTouch matters for other players, NPCs, monsters and foreign summons. The player's own summon
// can be touched regardless, and the own actor asks for movement notices instead. An unlisted type
// becomes an NPC without notices.
void BaseObject::setObjectServerType(int type, bool noTouch) {
    mObjType = type;
    const int touch = noTouch ? 0 : EMessageObjectTouchObject;
    // The kind is stored before the notices are added, and OBJECT_ACTOR takes control only after
    // both.
    const auto become = [this](int kind, int notices) {
        m_iObjType = kind;
        AddNotifyObjMsg(notices);
    };
    switch (type) {
        case OBJECT_ACTOR:
            mbSelf = true;
            become(EObjectType_Player, EMessageObjectStartMove | EMessageObjectMove | EMessageObjectPathStop);
            return takeControl();
        case OBJECT_HUMAN: mbSelf = false; return become(EObjectType_Player, touch);
        case OBJECT_NPC: return become(EObjectType_Npc, touch);
        case OBJECT_MONSTER: return become(EObjectType_Monster, touch);
        case OBJECT_SUMMONER: return become(EObjectType_Summoner, touch);
        case OBJECT_SUMMONER_ME: mbSelf = true; return become(EObjectType_Summoner, EMessageObjectTouchObject);
        default: return become(EObjectType_Npc, 0);
    }
}

void BaseObject::takeControl() {
    // The hook may be unset, so it is tested before the call. In a fight or while a map loads,
    // control and view stay where they are.
    const auto& isMapLoading = objectSurroundings().isMapLoading;
    if (SceneManager::IsInFight() || (isMapLoading && isMapLoading())) return;
    SceneManager::getInstance().SetControlObject(m_ullOid);
    SceneManager::getInstance().SetBindViewObject(m_ullOid);
}

// The zero check keeps a figure without an id from matching an ownOid that is still 0.
bool BaseObject::isOwnPlayer() const { return m_ullOid != 0 && m_ullOid == ownOid; }

std::vector<Cell> BaseObject::GetMovePathList() const {
    std::vector<Cell> cells;
    // Empty unless the figure is running, even if path points remain.
    if (m_iActionId == EAction_RUN) std::ranges::transform(remainingPath(), std::back_inserter(cells), cellAt);
    return cells;
}

// Sends a change in which body and face stay the same, so that onEvent handles just the action. A
// key named "dance" travels as EAction_custom plus the name, while a numbered key leaves the name
// empty.
void BaseObject::setCustomAction(const ActionKey& action) {
    markActionReplaced();
    sendObjectEvent(ObjectEvent::BodyInfo{
        .actionUpdate = true,
        .oldBodyId = m_iBodyId,
        .newBodyId = m_iBodyId,
        .oldActionId = mActionId.id,
        .newActionId = action.id,
        .newActionKey = action.name,
        .oldFaceDir = m_iFaceDir,
        .newFaceDir = m_iFaceDir,
        .newFaceAngle = m_fFaceAngle,
    });
}

void BaseObject::StopAnimation() {
    KMBaseObject::StopAnimation();
    mObjectProc->stopAction();
}

// A model that plays on takes the loop count with its next action.
void BaseObject::onStartAnimation() {
    // For other models still playing, nothing is restarted here.
    if (m_bPlayEndToRelease || mObjectProc->isStopped()) mObjectProc->OnObjectSetActionCallback();
}

void BaseObject::PreLoadResource(int action) {
    if (!body3D()) return KMBaseObject::PreLoadResource(action);
    // The mount's body id goes along with each part, as 0 when there is no mount.
    const PartSprite* mount = body3D()->partSprite(OBJECTBODY_MOUNT);
    for (const PartSprite* part : body3D()->partSprites()) {
        BodyClips::prevloadResource(part->mBodyId(), action, mount ? mount->mBodyId() : 0);
    }
}

// By index: a component may make another.
void BaseObject::tellComponents(const std::function<void(ObjectComponent&)>& tell) {
    // The size is read anew each round, so a component made on the way is told too. Iterators
    // could become invalid when the list grows.
    for (size_t i = 0; i < components_.size(); ++i) tell(*components_[i]);
}

void BaseObject::onEvent(const ObjectEvent::BodyInfo& change) {
    if (change.actionUpdate) {
        // A custom action is known by its name alone; if that is empty, ActionKey falls back to
        // idle.
        mActionId = change.newActionId == EAction_custom ? ActionKey(change.newActionKey) : change.newActionId;
    }
    if (change.bodyupdate) {
        // The kind is settled before the body hears of the change, so a new id goes to a body that
        // can show it. With an id of no known kind, the present body stays and is told.
        const int kind = kindOfBody(m_iBodyId);
        if (kindFollowsBody_ && kind != 0 && kind != objectType) setKind(kind);
        mObjectProc->OnObjectSetBodyCallback(change);
        tellComponents(&ObjectComponent::onBodyChanged);
    }
    // A new model has begun the action by itself.
    if (change.actionUpdate && !(change.bodyupdate && body3D())) mObjectProc->OnObjectSetActionCallback();
    // Handled last, so the direction is applied to the body and action that are now in place.
    if (change.faceUpdate || change.updateAngle) {
        mObjectProc->OnObjectSetFaceDirCallback();
        tellComponents(&ObjectComponent::onFaceChanged);
    }
}

void BaseObject::onEvent(const ObjectEvent::BodyPart& change) {
    mObjectProc->OnSetBodypartIdCallback(change.partType, change.partId);
    // Components hear of a mount only when a 3D body exists to carry it; taking a mount off, with
    // id 0, is not reported to them.
    if (change.partType == OBJECTBODY_MOUNT && change.partId > 0 && body3D() && body3D()->exists()) {
        tellComponents(&ObjectComponent::onMountPartSet);
    }
}

void BaseObject::onEvent(const ObjectEvent::Move& move) {
    // The draw order is renewed before the body follows to the new place. For the player's own
    // figure the last step also leads to the ambient light.
    updateZorder();
    mObjectProc->OnObjectPositionChanged();
    if (isOwnPlayer()) objectSurroundings().playerPositionChanged({move.newX, move.newY});
}

bool BaseObject::drawsFrameBody() const {
    // A figure whose kind was fixed at creation goes by that kind and not by the engine's own
    // test.
    return kindFollowsBody_ ? KMBaseObject::drawsFrameBody() : objectType == OBJECT_TYPE_2D;
}

bool BaseObject::hasBody() const { return mObjectProc->exists(); }

bool BaseObject::isBodyAt(Vec2 windowPoint) const {
    if (!body3D()) return KMBaseObject::isBodyAt(windowPoint);
    // While the main body part is not shown, a 3D figure cannot be hit, even where other parts are
    // drawn.
    return body3D()->shownPartId(OBJECTBODY_BODY) != 0 && body3D()->mSprite3D()->isTouchedAt(windowPoint);
}

Rect BaseObject::bodyBounds() const {
    constexpr float kSkeletonReach = 1000;  // a skeleton has no size to ask for
    // The reach grows with the figure: a scale of 1.5 gives 1500. Without a body, a skeleton
    // figure falls through to the engine's bounds.
    if (bodySpine() && hasBody()) return Rect().grown(kSkeletonReach * mObjectScale);
    return body3D() ? body3D()->bounds() : KMBaseObject::bodyBounds();
}

}  // namespace vuro
