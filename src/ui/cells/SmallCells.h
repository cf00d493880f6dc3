#pragma once

#include "engine/sprite/Sprite.h"
#include "ui/tips/BaseUI.h"

namespace vuro {

// One animated emoticon.
class FaceUnit final : public BaseUI {
public:
    FaceUnit();
    void setFaceImg(int emoteId);  // once: it takes the placeholder's place
};

// A large yellow text, centred on the origin, on a picture if one is given.
class LabelDesktop final : public Widget {
public:
    static Ref<LabelDesktop> create(std::string_view text, std::string_view image = {});
};

// The pointing arrow; its tip is at the origin.
class Arrow final : public Sprite {
public:
    void init();
};

// A socket for one star stone. Anchor: lower left.
class StarStone final : public Widget {
public:
    static Ref<StarStone> create();

    void setIcon(int iconId);  // only the first one counts
    void setQuality();
    void setCount(int newCount);
    void setAlpha(float alpha);  // of the socket, 0 to 1

    int count = 0;
};

}  // namespace vuro
