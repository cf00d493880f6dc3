#pragma once

#include <map>

#include "engine/anim/KMAnimation.h"

namespace vuro {

class KMBaseObject;

// How a 2D body looks in one action and facing.
struct FrameLook {
    std::string path, backPath;  // frame animations; the second is drawn behind all else
    bool flipped = false;
    double timeScale = 1;  // 2 takes twice as long
    int opacity = 255;
    float height = 0, attackLen = 0;  // 0: unknown

    bool operator==(const FrameLook&) const = default;
};

// The 2D body of a world object: a sprite for each filled part slot, the higher slots in front. Slot 0 is the body
// itself, and raises the object's loop and attack events.
class FrameBody final : public Node {
public:
    using Catalog = std::function<std::optional<FrameLook>(int body, int action, int dir)>;

    // A body that the catalog doesn't know is the effect of that number.
    static void setCatalog(Catalog catalog);
    static FrameLook lookOf(int body, int action, int dir);

    explicit FrameBody(KMBaseObject& owner);

    // The same look plays on; the former picture stands until a new one has loaded. False, and an empty slot, when
    // its file is missing.
    bool show(int slot, const FrameLook& look);
    void clear(int slot);
    void play();  // all from the start
    void stop();
    void recolor(int slot, const std::optional<ColorMatrix>& matrix);  // below 0: every slot

    Sprite* sprite(int slot) const;
    const FrameLook* bodyLook() const;
    Rect pictureBox(int slot) const;  // of the present frame, in this node
    Rect bounds() const;              // in the parent
    bool isTouchedAt(Vec2 windowPoint) const;

private:
    static constexpr int kBackSlot = -1;

    struct Layer {
        FrameLook look;
        Ref<Sprite> sprite;
        std::optional<KMAnimation> animation;  // nothing while it loads
    };

    void showBack(const FrameLook& body);
    void loadInBackground(int slot, const std::string& path);
    bool isWaitingFor(int slot, const std::string& path) const;
    void arrive(int slot, std::optional<KMAnimation> animation);
    void play(int slot, const Layer& layer);
    void onLoopEnded();

    KMBaseObject& owner_;
    std::map<int, Layer> layers_;
    int loops_ = 0;  // of the action, through every turn
    bool stopped_ = false, playedOut_ = false;
};

}  // namespace vuro
