#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"

namespace vuro {

// The layers of the root scene; each value is the layer's order.
enum class Layer {
    cacheLayer = 0,  // hidden: what is loaded ahead
    MapMgrLayer = 1,
    FightLayer = 200,
    HomeLayer = 300,
    WinLayer = 400,
    WinLayer2 = 500,  // windows that don't count as covering the home screen
    TipsLayer = 600,
    LoadingLayer = 700,
    MaskLayer = 10000,
};

// The one scene of the client. Where no layer draws, the black of the cleared frame shows.
class GameScene final : public Node {
public:
    static constexpr Tag kCacheLayerTag = 800123;
    static constexpr Tag kTutorialMaskTag = 19981;

    static GameScene& Instance();
    static void run();  // makes it the scene that the Director plays

    void initLayers();
    Node& layer(Layer which);
    static void loadMap();  // covers everything with the loading screen

    // Back to the state before the login: runs every reset that the features have registered. The caller closes the
    // connection and shows the login window.
    void clearToReLogin();

private:
    std::vector<Node*> layers_;
};

inline Node& sceneLayer(Layer which) { return GameScene::Instance().layer(which); }
// On the home layer, over the home screen: what belongs to the map, such as trackers and offers. A fight hides it.
Node& placeLayer();

// Both count without the tutorial's mask.
namespace WinLayer {
bool HasChild();   // here or on the second window layer
int ChildTotal();  // without the mask and the root of the page on top of the window stack
}  // namespace WinLayer

namespace WinLayer2 {
bool HasChild();
int ChildTotal();
}  // namespace WinLayer2

}  // namespace vuro
