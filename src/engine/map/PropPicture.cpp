/*
 * Draws one prop and fades it while the player stands behind it. hidingOfPlayer gives 0 to 1 for
 * how far the feet are inside the picture; draw turns that into opacity and paints the part under
 * flood water fainter. The picture is loaded when it is first drawn.
 */
#include "engine/map/PropPicture.h"

#include "engine/map/DRMapManager.h"
#include "engine/map/FloodWater.h"
#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"
#include "engine/world/SceneManager.h"

namespace vuro {
namespace {

constexpr float kLegHeight = 30, kFigureWidth = 50;  // a prop may hide that much and stay solid
constexpr float kFadeWay = 30;                       // pixels that the player walks until the fading is complete
constexpr float kMostClear = 0.5f;
constexpr float kFloodDepth = MapProp::kFootMargin + 12, kSeenThroughWater = 0.3f;

}  // namespace

PropPicture::PropPicture(const MapProp& prop) : path_(prop.picture()) {
    setName(prop.kind);
    setPosition(prop.foot);
    setFlippedX(prop.flipped);
}

void PropPicture::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    if (!renderer.draws()) return;
    if (!texture_) texture_ = TextureCache::loadOrStandIn(path_);
    const Rect box({-std::floor(texture_->size().width / 2), -MapProp::kFootMargin}, texture_->size());
    if (!toWindow.apply(box).intersects(renderer.visibleRect())) return;

    const auto opacity = static_cast<uint8_t>(tint.a * (1 - kMostClear * hidingOfPlayer(box)));
    const auto& colorMode = DRMapManager::getInstance().colorMatrix();
    if (colorMode) renderer.pushColorMatrix(*colorMode);
    const auto drawPart = [&](float from, float to, uint8_t alpha) {
        // The picture counts down from its top: at a height of 100 with 36 wet pixels, the dry
        // part reads rows 0 to 64.
        renderer.drawTexture(*texture_, {0, box.height - to, box.width, to - from},
                             {box.x, box.y + from, box.width, to - from}, toWindow, tint.withAlpha(alpha));
    };
    const float wet = FloodWater::isShown() ? std::min(kFloodDepth, box.height) : 0;
    drawPart(wet, box.height, opacity);
    if (wet > 0) drawPart(0, wet, static_cast<uint8_t>(opacity * kSeenThroughWater));
    if (colorMode) renderer.popColorMatrix();
}

float PropPicture::hidingOfPlayer(const Rect& box) const {
    const KMBaseObject* player = SceneManager::getInstance().GetControlObject();
    if (!player || player->order() > order()) return 0;
    const Vec2 feet = player->position() - position();
    // The least distance to the sides, top and foot. With box.right() at 100, the top at 276 and
    // feet at (20, 15) these are 30, 231 and 15; 15 / 30 gives 0.5, and an opacity of 191 out of
    // 255.
    const float inside =
        std::min({box.right() - kFigureWidth - std::abs(feet.x), box.top() - kLegHeight - feet.y, feet.y});
    return std::clamp(inside / kFadeWay, 0.f, 1.f);
}

}  // namespace vuro
