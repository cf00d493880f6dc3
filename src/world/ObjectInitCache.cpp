/*
 * Loads listed resources ahead of their use, one after another, so that they don't all load at
 * once. A repeating action on the cache layer polls the queue, starts the next row when the last
 * has reported done, and stops itself at the end. Textures and clips are then held by nodes on
 * that layer.
 */
#include "world/ObjectInitCache.h"

#include <deque>

#include "engine/model/KMSprite3D.h"
#include "engine/render/TextureCache.h"
#include "ui/scene/GameScene.h"
#include "world/object/BodyClips.h"

namespace vuro::ObjectInitCache {

namespace {

constexpr double kStepSeconds = 0.01;

using Done = std::function<void()>;

template <class Pointer>
void keep(Pointer resource) {
    // The node's data owns the resource, which therefore stays loaded as long as the node does. An
    // empty pointer gets no node.
    if (resource) sceneLayer(Layer::cacheLayer).add(make())->data() = Value::opaque(std::move(resource));
}

void loadTexture(const std::string& path, Done done) {
    TextureCache::loadInBackground(path, [done](TexturePtr texture) {
        // Reported even when no texture came, so that one failure doesn't hold up the queue.
        done();
        keep(std::move(texture));
    });
}

void loadClip(const std::string& path, Done done) {
    const auto fetcher = KMSprite3D::createOnly();
    BodyClips::setSprite3DPrevLoadAction(*fetcher, path);
    fetcher->asyncLoadResource({}, {}, [path, done] {
        done();
        keep(BodyClips::createAnimation3D(path));
    });
}

void load(const PreloadRow& row, Done done) {
    const std::string path{std::string_view(row.loadpath)};
    if (path.empty()) return done();
    switch (row.loadtype) {
        case PreloadType::Texture: return loadTexture(path, done);
        case PreloadType::Model: return KMSprite3D::createOnly()->asyncLoadResource(path, {}, done);
        case PreloadType::Animation: return loadClip(path, done);
    }
    // A row of another type counts as done, or the queue would wait for it forever.
    done();
}

struct Preload {
    std::deque<PreloadRow> queue;
    bool loading = false;
    Node::ActionId steps = 0;
};

void step(const std::shared_ptr<Preload>& preload) {
    if (preload->loading) return;
    if (preload->queue.empty()) return sceneLayer(Layer::cacheLayer).stopAction(preload->steps);
    const PreloadRow row = preload->queue.front();
    preload->queue.pop_front();
    // Must precede load(), which may call back at once, as for an empty path. Set afterwards, it
    // would never be cleared.
    preload->loading = true;
    load(row, [preload] { preload->loading = false; });
}

}  // namespace

void loadCache(std::span<const PreloadRow> rows) {
    // Shared by the action and the pending callbacks, so a late result still finds it.
    const auto preload = std::make_shared<Preload>();
    preload->queue.assign(rows.begin(), rows.end());
    // The delay comes first in the sequence, so the id is stored before step() needs it to stop
    // the action.
    preload->steps = sceneLayer(Layer::cacheLayer)
                         .runAction(act::forever(
                             act::sequence({act::delay(kStepSeconds), act::call([preload] { step(preload); })})));
}

}  // namespace vuro::ObjectInitCache
