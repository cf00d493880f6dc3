#pragma once

#include <array>
#include <span>

namespace vuro {

struct BulletComment {
    std::string strInfo;  // chat markup
    double timePos = 0;   // seconds after the opening
    int msgColor = 0;     // 0xRRGGBB
    int msgSize = 25;
    bool forceshow = false;  // also when no lane is free
};

// The lanes in which comments fly from right to left, each with a front and a back layer.
class BulletLanes final : public Node {
public:
    static constexpr int mScreenLineNumber = 8;

    explicit BulletLanes(Size screen) : Node(screen) {}

    void procScreenBullet(std::span<const BulletComment> due);

private:
    enum Layer { kFront, kBack };

    std::vector<int> freeLanes(Layer layer) const;
    void launch(const BulletComment& comment, int lane, Layer layer, float drop);

    std::array<std::array<std::vector<Weak<Node>>, mScreenLineNumber>, 2> flying_;
};

}  // namespace vuro
