#include "core/constants/DrawOrder.h"
#include "engine/Director.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "world/fly/CloudLayer.h"
#include "world/fly/FlyManager.h"
#include "world/map/extras/MapExtras.h"

namespace vuro::FlyManager {
namespace {

// Its node is made when it is first shown, and then only hidden.
struct Layer {
    const char* name;
    std::string texture;
    Vec2 speed;
    int below;  // the high layer, in drawing order
    Weak<CloudLayer> node;
};

Layer high{"m_cloudObject", m_skyRawTexture, {32, -24}, 0};
Layer low{"m_cloudObjectLow", m_skyRawTextureLow, {20, -15}, 100};
bool m_bShowCloud = false, m_bShowCloudLow = false;

Layer& layerOf(Clouds which) { return which == Clouds::High ? high : low; }

bool checkMapCloudObject(Layer& layer) {
    if (!layer.node) {
        const auto picture = SpriteFrameCache::load(layer.texture);
        if (!picture) return false;
        layer.node = DRObjectManager::getInstance().add(make<CloudLayer>(picture->texture),
                                                        VAL_OBJECT_SKYZORDER - layer.below, layer.name);
        layer.node->speed = layer.speed;
    }
    layer.node->setVisible(true);
    return true;
}

void hide(Layer& layer) {
    if (layer.node) layer.node->setVisible(false);
}

bool moveLayer(Layer& layer, bool inSky) {
    Node& parent = inSky ? static_cast<Node&>(SceneManager::getInstance()) : DRObjectManager::getInstance();
    if (!layer.node || layer.node->parent() == &parent) return false;
    parent.add(layer.node->detach(), (inSky ? -KMZ_SHADOW_DEFZORDER : VAL_OBJECT_SKYZORDER) - layer.below);
    return true;
}

}  // namespace

bool isShowCloud() { return m_bShowCloud; }

void setShowCloudLow(bool on) { m_bShowCloudLow = on; }

void showCloud(bool show) { showMapCloud(show || MapManager::m_mapInSky); }

bool showMapCloud(bool show) {
    if (!show) {
        m_bShowCloud = false;
        hide(high);
        hide(low);
        return true;
    }
    if (!checkMapCloudObject(high)) return false;
    if (std::exchange(m_bShowCloud, true)) return true;
    m_bShowCloudLow ? void(checkMapCloudObject(low)) : hide(low);
    setMapInCloudObject(MapManager::m_mapInSky);
    return true;
}

bool setMapInCloudObject(bool inSky) {
    moveLayer(low, inSky);
    return moveLayer(high, inSky);
}

void changeSkyColor(Clouds which, Color color) {
    if (CloudLayer* node = layerOf(which).node) node->setColor(color);
}

void changeSkySpeed(Clouds which, std::optional<float> x, std::optional<float> y) {
    Layer& layer = layerOf(which);
    layer.speed = {x.value_or(layer.speed.x), y.value_or(layer.speed.y)};
    if (layer.node) layer.node->speed = layer.speed;
}

bool changeCloudTexture(Clouds which, std::string path) {
    Layer& layer = layerOf(which);
    if (path.empty()) return false;
    if (layer.node && path != layer.texture) {
        const auto picture = SpriteFrameCache::load(path);
        if (!picture) return false;
        layer.node->setTexture(picture->texture);
    }
    layer.texture = std::move(path);
    return true;
}

Rect getMapSkyViewSize(bool onMap) {
    const Size window = Director::windowSize();
    return {onMap ? SceneManager::getInstance().ConvertTouchToMap(window.center()) : window.center(), window};
}

}  // namespace vuro::FlyManager
