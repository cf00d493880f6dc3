#pragma once

#include <map>

#include "world/object/BaseObject.h"

namespace vuro {

class SlotEffect;

struct EffectPlace {
    Vec2 offset;
    float scale = 1;  // 0 or less counts as 1
};

// The frame animations on an object: those of the effect table by their id, and those of the 2D animation table by
// slot, which turn with the object.
class ObjectEffects final : public ObjectComponent {
public:
    static constexpr int kMarkEffects[] = {g_Effect_FIGHTING, g_Effect_CAIJI};  // stand among the marks over the head

    explicit ObjectEffects(BaseObject& object) : object_(object) {}

    // The flags force what the effect's row otherwise decides.
    void addObjectEffect(int id, bool inFront = false, bool forever = false);
    void delEffect(int id);
    Node* getEffect(int id) const;
    void clearEffect();

    // An id of 0 clears the slot; 0 loops never end.
    void setObjectEffect(int slot, int id, int loops = 0, EffectPlace place = {});
    int effectInSlot(int slot) const;
    void updateAll2DAnimation();
    void mountCheckObjectEffect();
    void checkBody2DEffect();

    void onBodyChanged() override;
    void onFaceChanged() override { updateAll2DAnimation(); }
    void onScaleChanged(float applied) override;
    void onReset() override { clearEffect(); }
    void onDestroyed() override { clearEffect(); }

    bool mbShowFighterEffect = false;  // set for the fighters of a battle

private:
    struct Slot {
        int id = 0;
        std::shared_ptr<SlotEffect> effect;  // null when it couldn't be loaded
    };

    void createLayers();

    BaseObject& object_;
    std::map<int, Weak<Node>> m_Effects;
    std::map<int, Slot> mObjectEffect;
    Weak<Node> mFrontSprite, mBgSprite;
};

}  // namespace vuro
