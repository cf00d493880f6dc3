#include "world/fly/CloudLayer.h"

#include <cmath>

#include "engine/world/SceneManager.h"

namespace vuro {
namespace {

constexpr double kLongestStep = 2;  // seconds; after a longer pause the clouds don't jump

float wrapped(float value, float length) { return std::fmod(std::fmod(value, length) + length, length); }

}  // namespace

CloudLayer::CloudLayer(const TexturePtr& texture) {
    for (Sprite*& tile : m_cloudSprite) {
        tile = add(make<Sprite>());
        tile->setAnchor({});
    }
    setPosition(SceneManager::getInstance().GetLastViewPos());
    setTexture(texture);
    setUpdating(true);
}

void CloudLayer::setTexture(const TexturePtr& texture) {
    m_skySize = texture->size();
    m_skyPos = {};
    const Size tile = m_skySize * (1.f / kSide);
    for (int i = 0; i < std::ssize(m_cloudSprite); ++i) {
        const int row = i % kTiles / kSide, column = i % kSide;  // rows count from the picture's bottom
        const Vec2 corner(float(column) * tile.width, float(kSide - 1 - row) * tile.height);
        m_cloudSprite[i]->setFrame({texture, Rect(corner, tile)});
    }
    cloudMove({});
}

void CloudLayer::setColor(Color color) {
    for (Sprite* tile : m_cloudSprite) tile->setTint(color);
}

void CloudLayer::update(double delta) {
    if (isVisible()) cloudMove(delta > kLongestStep ? Vec2() : speed * float(delta));
}

void CloudLayer::cloudMove(Vec2 drift) {
    const Vec2 center = SceneManager::getInstance().GetLastViewPos(), moved = m_skyPos + position() - center + drift;
    setPosition(center);
    const auto [width, height] = m_skySize;
    m_skyPos = {wrapped(moved.x, width), wrapped(moved.y, height)};

    const Size tile = m_skySize * (1.f / kSide);
    const int columnShift = int(m_skyPos.x / tile.width), rowShift = int(m_skyPos.y / tile.height);
    const Vec2 first = m_skyPos - Vec2(float(columnShift) * tile.width + width, float(rowShift) * tile.height + height);
    for (int place = 0; place < kTiles; ++place) {
        const int row = place / kSide, column = place % kSide;
        const int index = (kSide - rowShift + row) % kSide * kSide + (kSide - columnShift + column) % kSide;
        const Vec2 corner = first + Vec2(float(column) * tile.width, float(row) * tile.height);
        for (int block = 0; block < kBlocks; ++block)
            m_cloudSprite[block * kTiles + index]->setPosition(corner +
                                                               Vec2(block % 2 ? width : 0, block / 2 ? height : 0));
    }
}

}  // namespace vuro
