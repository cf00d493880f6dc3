#pragma once

#include <array>

#include "engine/sprite/Sprite.h"

namespace vuro {

// One picture of clouds, twice across and twice up, that keeps to the middle of the view. Its tiles go round so that
// the clouds stay put on the map, but for their drift.
class CloudLayer final : public Node {
public:
    explicit CloudLayer(const TexturePtr& texture);

    void setTexture(const TexturePtr& texture);
    void setColor(Color color);
    void cloudMove(Vec2 drift);  // in pixels
    Vec2 scrolled() const { return m_skyPos; }

    Vec2 speed;  // pixels a second

private:
    static constexpr int kSide = 4, kTiles = kSide * kSide, kBlocks = 4;

    void update(double delta) override;

    std::array<Sprite*, kTiles * kBlocks> m_cloudSprite;
    Size m_skySize;
    Vec2 m_skyPos;
};

}  // namespace vuro
