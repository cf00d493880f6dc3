/*
 * Draws one picture over the whole view, centred on the node, with the map's darkness as its
 * opacity; without darkness it draws nothing.
 */
#include "engine/map/KMMapMaskSprite.h"

#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"
#include "engine/world/SceneManager.h"

namespace vuro {

Ref<KMMapMaskSprite> KMMapMaskSprite::createWithTextureFile(std::string_view path) {
    TexturePtr texture = path.empty() ? nullptr : TextureCache::load(path);
    return texture ? make<KMMapMaskSprite>(std::move(texture)) : nullptr;
}

void KMMapMaskSprite::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    const auto darkness = static_cast<uint8_t>(std::clamp(SceneManager::map().darkness, 0, 255));
    if (darkness == 0) return;
    const Rect view = toWindow.inverse().apply(renderer.visibleRect()).grown(1);
    const Vec2 middle = texture_->size().center();
    // Picture rows count down from the top, hence the minus. With a middle of 512 and a view.x of
    // -400, reading starts at 112.
    const Rect source({middle.x + view.x, middle.y - view.top()}, view.size());
    renderer.drawTexture(*texture_, source, view, toWindow, tinted(kWhite.withAlpha(darkness), tint));
}

}  // namespace vuro
