/*
 * Builds the one root scene and divides it into ordered layers, found by their Layer value. No
 * caller has to prepare it: layer() runs initLayers() first, and that returns at once when the
 * layers are there. The window counts look at the children of the two window layers at each call,
 * so opening or closing a window needs no bookkeeping here.
 */
#include "ui/scene/GameScene.h"

#include <algorithm>

#include "core/Registry.h"
#include "engine/Director.h"
#include "ui/page/uisys.h"
#include "ui/scene/KMGameUILayer.h"
#include "ui/scene/LoadingLayer.h"

namespace vuro {

namespace {

constexpr std::pair<Layer, const char*> kLayers[] = {
    {Layer::cacheLayer, "cacheLayer"}, {Layer::MapMgrLayer, "MapMgrLayer"},   {Layer::FightLayer, "FightLayer"},
    {Layer::HomeLayer, "HomeLayer"},   {Layer::WinLayer, "WinLayer"},         {Layer::WinLayer2, "WinLayer2"},
    {Layer::TipsLayer, "TipsLayer"},   {Layer::LoadingLayer, "LoadingLayer"}, {Layer::MaskLayer, "MaskLayer"},
};

constexpr const char* kPlaceLayer = "PlaceLayer";

int countWindows(Layer which) {
    const auto isWindow = [](const Node* child) { return child->tag() != GameScene::kTutorialMaskTag; };
    return static_cast<int>(std::ranges::count_if(sceneLayer(which).children(), isWindow));
}

const Ref<GameScene>& theScene() {
    // The reference is allocated and never freed, so the scene outlives static destruction at
    // exit.
    static const auto* const scene = new Ref<GameScene>(make<GameScene>());
    return *scene;
}

}  // namespace

GameScene& GameScene::Instance() { return *theScene(); }

void GameScene::run() {
    Instance().setSize(Director::windowSize());
    Director::runScene(theScene());
}

void GameScene::initLayers() {
    if (!layers_.empty()) return;
    for (const auto& [which, name] : kLayers) {
        layers_.push_back(add(make<Node>(Director::windowSize()), static_cast<int>(which), name));
    }
    // This must follow the loop: layer() calls initLayers() again, which stops there only because
    // layers_ is no longer empty.
    layer(Layer::HomeLayer).add(make<Node>(Director::windowSize()), 1, kPlaceLayer);
    layer(Layer::cacheLayer).setTag(kCacheLayerTag);
    layer(Layer::cacheLayer).setVisible(false);
    KMGameUILayer::setLayer(&layer(Layer::FightLayer));
}

Node& GameScene::layer(Layer which) {
    // The index is the place in kLayers, not the enum's value: HomeLayer is 300 but stands at 3.
    // So a new Layer needs a row in that table.
    initLayers();
    return *layers_[static_cast<size_t>(std::ranges::find(kLayers, which, &std::pair<Layer, const char*>::first) -
                                        kLayers)];
}

Node& placeLayer() { return *sceneLayer(Layer::HomeLayer).child(kPlaceLayer); }

void GameScene::loadMap() { LoadingLayer::Instance().show(); }

void GameScene::clearToReLogin() { Registry::instance().runResets(); }

bool WinLayer::HasChild() { return countWindows(Layer::WinLayer) > 0 || WinLayer2::HasChild(); }

// With a page showing, 2 children give 0 here, while HasChild(), which subtracts nothing, still
// answers true.
int WinLayer::ChildTotal() { return countWindows(Layer::WinLayer) - (uisys::winUI::getShowUI() ? 2 : 0); }

bool WinLayer2::HasChild() { return ChildTotal() > 0; }

int WinLayer2::ChildTotal() { return countWindows(Layer::WinLayer2); }

}  // namespace vuro
