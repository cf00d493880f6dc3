#include "world/anim/KMAvatar.h"

namespace vuro {
namespace {

constexpr Color kPressedTint{192, 192, 192};

// Standing and walking, by direction.
constexpr KMAvatar::Facing kWalkingFacings[] = {{6, false}, {4, false}, {4, false}, {4, false},
                                                {2, false}, {2, false}, {4, true},  {4, true}};

bool isWalking(int action) { return action == g_OBJECTSTATUS_IDLE || action == g_OBJECTSTATUS_MOVING; }

}  // namespace

Ref<KMAvatar> KMAvatar::create(int64_t id, int type, const AnimationCallbacks& callbacks) {
    auto avatar = make<KMAvatar>(id, type);
    avatar->runApgAction(callbacks);
    return avatar;
}

KMAvatar::KMAvatar(int64_t id, int type)
    : m_id(id),
      m_iType(type),
      mSpBack(add(make<Sprite>(), 1)),
      mSpAvatar(add(make<Sprite>(), 100)),
      mSpFront(add(make<Sprite>(), 200)) {}

KMAvatar::Facing KMAvatar::facingOf(int type, int dir, int action) {
    dir &= 7;
    if (type == g_OBJECT_NPC && dir == g_OBJECTDIR_LEFTDOWN) return {g_OBJECTDIR_RIGHTDOWN, true};
    return isWalking(action) ? kWalkingFacings[dir] : Facing{dir, false};
}

bool KMAvatar::RectContainsPoint(Vec2 point, Vec2 origin, Size size) {
    return Rect(origin + Vec2(0, size.height / 2), size).contains(point);
}

void KMAvatar::runApgAction(const AnimationCallbacks& callbacks) {
    const Facing facing = facingOf(m_iType, m_iCurrDir, m_iCurrAction);
    const AnimationRequest request{m_id, m_iType, m_iCurrAction, facing.fileDirection};
    const Action play = (g_APGDATA ? ApgCreate(request, ApgMode::Whole, callbacks) : ResCreate(request)).action;
    const bool repeats = isWalking(m_iCurrAction) || m_iCurrAction == g_OBJECTSTATUS_ATTACKIDLE;
    mSpAvatar->stopAllActions();
    mSpAvatar->runAction(repeats ? act::forever(play) : play);
    mSpAvatar->setFlippedX(facing.mirrored);
}

void KMAvatar::setDir(int dir, bool force, const AnimationCallbacks& callbacks) {
    if (m_iType == g_OBJECT_NPC && dir != g_OBJECTDIR_LEFTDOWN && dir != g_OBJECTDIR_RIGHTDOWN) return;
    if (dir == m_iCurrDir && !force) return;
    m_iCurrDir = dir;
    runApgAction(callbacks);
}

void KMAvatar::setAction(int action, const AnimationCallbacks& callbacks) {
    if (action == m_iCurrAction) return;
    m_iCurrAction = action;
    runApgAction(callbacks);
}

void KMAvatar::setDirAction(int dir, int action, const AnimationCallbacks& callbacks) {
    if (action == m_iCurrAction) return setDir(dir);
    m_iCurrDir = dir;
    setAction(action, callbacks);
}

void KMAvatar::setAvatar(std::optional<int64_t> id, std::optional<int> type, const AnimationCallbacks& callbacks) {
    m_id = id.value_or(m_id);
    m_iType = type.value_or(m_iType);
    runApgAction(callbacks);
}

void KMAvatar::setAvatarOpacity(int opacity) {
    if (opacity == mSpAvatar->opacity()) return;
    for (Sprite* layer : {mSpBack, mSpAvatar, mSpFront}) layer->setOpacity(opacity);
}

Signal<int64_t>& KMAvatar::touchedObject() {
    static Signal<int64_t> signal;
    return signal;
}

void KMAvatar::initTouch(int64_t oid) {
    const auto press = [this, oid](Touch& touch) {
        const Size size = mSpAvatar->size();
        if (!RectContainsPoint(touch.location, bodyInWindow() - size.center(), size)) return false;
        mSpAvatar->setTint(kPressedTint);
        touchedObject()(oid);
        return true;
    };
    const auto release = [this](Touch&) { mSpAvatar->setTint(kWhite); };
    mSpAvatar->addTouchListener({.began = press, .ended = release, .cancelled = release});
}

void KMAvatar::initTouchMe(std::function<void(Touch&)> callback) {
    mSpAvatar->addTouchListener({.ended = [this, callback = std::move(callback)](Touch& touch) {
        if (callback && RectContainsPoint(touch.location, bodyInWindow(), size())) callback(touch);
    }});
}

}  // namespace vuro
