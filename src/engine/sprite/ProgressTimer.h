#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Node.h"

namespace vuro {

// Shows a share of a picture. Anchored at its centre; starts radial, at 0 per cent.
class ProgressTimer : public Node {
public:
    explicit ProgressTimer(std::string_view path);  // a stand-in when there is no such image
    explicit ProgressTimer(TexturePtr texture);

    void setTexture(TexturePtr texture);  // and its size

    // A sector that opens from twelve o'clock. Midpoints are shares of the size.
    void setRadial(bool clockwise = true, Vec2 midpoint = {0.5, 0.5});
    // A box that grows out of the midpoint along the axes: from the left is midpoint (0, 0) with axes (1, 0).
    void setBar(Vec2 midpoint, Vec2 axes);

    void setPercentage(float percentage);  // held between 0 and 100

protected:
    Ref<Node> cloneSelf() const override;
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;

private:
    void drawBar(Renderer& renderer, const Transform& toWindow, Color tint) const;
    void drawSector(Renderer& renderer, const Transform& toWindow, Color tint) const;

    TexturePtr texture_;
    float percentage_ = 0;
    bool radial_ = true, clockwise_ = true;
    Vec2 midpoint_{0.5, 0.5}, axes_;
};

namespace act {

// On a ProgressTimer.
Action progressFromTo(double seconds, float fromPercentage, float toPercentage);

}  // namespace act

}  // namespace vuro
