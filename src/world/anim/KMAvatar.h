#pragma once

#include "world/anim/ApgData.h"

namespace vuro {

// A character made of frames, outside the world's objects. Its files hold only some directions; the rest are mirrored.
// Callbacks are heard only from frame packages (g_APGDATA). Nothing in the client shows one.
class KMAvatar : public Sprite {
public:
    struct Facing {
        int fileDirection;
        bool mirrored;

        bool operator==(const Facing&) const = default;
    };

    // Starts facing right and down, ready to fight.
    static Ref<KMAvatar> create(int64_t id, int type, const AnimationCallbacks& callbacks = {});
    KMAvatar(int64_t id, int type);

    static Facing facingOf(int type, int dir, int action);
    // The box is raised by half its height.
    static bool RectContainsPoint(Vec2 point, Vec2 origin, Size size);

    int getDir() const { return m_iCurrDir; }
    int getAction() const { return m_iCurrAction; }
    void setDir(int dir, bool force = false, const AnimationCallbacks& callbacks = {});  // an NPC takes only 3 and 5
    void setAction(int action, const AnimationCallbacks& callbacks = {});
    void setDirAction(int dir, int action, const AnimationCallbacks& callbacks = {});
    void setAvatar(std::optional<int64_t> id, std::optional<int> type, const AnimationCallbacks& callbacks = {});
    void setAvatarOpacity(int opacity);
    void runApgAction(const AnimationCallbacks& callbacks = {});

    // A touch on the body dims it and raises `touchedObject` with the id of the world object that it shows.
    void initTouch(int64_t oid);
    static Signal<int64_t>& touchedObject();
    // Takes every touch, and calls back for one that ends inside the avatar's own size.
    void initTouchMe(std::function<void(Touch&)> callback);

    Sprite& body() const { return *mSpAvatar; }

private:
    Vec2 bodyInWindow() const { return toWorld(mSpAvatar->position()); }

    int64_t m_id;
    int m_iType;
    int m_iCurrDir = g_OBJECTDIR_RIGHTDOWN, m_iCurrAction = g_OBJECTSTATUS_ATTACKIDLE;
    Sprite *mSpBack, *mSpAvatar, *mSpFront;
};

}  // namespace vuro
