#pragma once

#include "world/object/BaseObject.h"

namespace vuro {

class Footprint;

// What makes an object a piece of furniture: a block object that goes where it goes, shows its cells while it is
// dragged, and blocks them while it stands.
class HouseMObject final : public ObjectComponent {
public:
    explicit HouseMObject(BaseObject& piece);
    static HouseMObject& of(BaseObject& piece) { return piece.component<HouseMObject>(); }

    BaseObject* GetBlockObject() const;
    void SetDir(int dir);
    void setBlockLevel(int level);
    void AddBindBlock(bool noBlock = false);
    void DelBindBlock();
    void followPiece();

    void SetMoveFlag(bool on, int extra = 0);
    void CheckBlock(bool quiet = false);
    bool GetMBlock() const { return mBlock; }  // it can't be put down where it is
    void SetPosView() const;
    float getObjectTopPos() const;
    static Vec2 convertMapPixelToView(Vec2 pixel);

    void ChickObject() const;

    // The piece that is being dragged; 0 for none.
    static inline int64_t movedOid = 0;

    // For the house's windows.
    struct Events {
        Signal<int64_t, int> picked;  // its id, and the extra value
        Signal<> released;
        Signal<Vec2> barMoved;  // the window point of the bar's lower left corner
        Signal<bool> playerWalks;
        Signal<int> used;  // the item
    };
    static Events& events();

    int mItemId = 0;
    int mSide = 0;  // 1: it hangs on a wall

private:
    void onDestroyed() override;
    void showBlock(std::optional<Color> color);

    BaseObject& piece_;
    int64_t bindObjectOid = 0;
    Weak<Footprint> footprint_;
    bool mBlock = false;
};

}  // namespace vuro
