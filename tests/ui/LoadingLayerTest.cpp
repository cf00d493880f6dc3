#include "ui/scene/LoadingLayer.h"

#include "core/state/FightState.h"
#include "engine/widget/Panel.h"
#include "support/Game.h"
#include "ui/scene/GameScene.h"

namespace vuro {
namespace {

TEST(LoadingLayer, ShowsWholePercentsAndCoversABattleOnlyOnceThereIsProgress) {
    Game game({.draw = true});
    LoadingLayer& layer = LoadingLayer::Instance();
    GameScene::loadMap();
    layer.setProgress(0.999);
    EXPECT_TRUE(game.seesText("加载资源 99%, 请稍候..."));
    layer.setProgress(0.5, "地图");
    EXPECT_TRUE(game.seesText("加载资源 50%, [地图] 请稍候..."));
    game.shot("entry/loading");
    layer.close();

    fightState().inFight = true;
    layer.show();
    EXPECT_FALSE(layer.isVisible());
    layer.setProgress(0.1);
    EXPECT_TRUE(layer.isVisible());
    layer.close();

    int tapsBelow = 0;
    sceneLayer(Layer::HomeLayer).add(make<Panel>(Director::windowSize()))->onClick([&] { ++tapsBelow; });
    MapWaitPicture::show();
    game.shot("entry/first-map");
    game.touch({640, 200});
    EXPECT_EQ(tapsBelow, 0);
    MapWaitPicture::hide();
    game.touch({640, 200});
    EXPECT_EQ(tapsBelow, 1);
}

}  // namespace
}  // namespace vuro
