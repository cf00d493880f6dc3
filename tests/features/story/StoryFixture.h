/*
 * Lets a test play a cut scene of its own making in a running game and then check that the client
 * has recovered from it. A test hands its steps as JSON to playSteps, which writes the story under
 * one fixed number and starts it. Once the scene is over, expectClientIsBack looks for leftovers
 * among the layers, the scene state, the bound view and the objects. The constructor enters the
 * world, so the client is in the game before a story starts.
 */
#pragma once

#include "core/audio/AudioMananger.h"
#include "engine/io/Files.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/world/DRObjectManager.h"
#include "engine/world/SceneManager.h"
#include "features/home/Home.h"
#include "features/story/StoryScript.h"
#include "features/story/stage.h"
#include "support/OnlineGame.h"
#include "ui/scene/GameScene.h"
#include "world/map/MapManager.h"
#include "world/map/MapMusic.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

class StoryFixture : public testing::Test {
protected:
    static constexpr int kOwnStory = 777;

    explicit StoryFixture(Game::Options options = {}) : game(std::move(options)) { game.enterWorld(); }

    static void writeStory(std::string_view json) {
        Files::write(Files::createDownloadDir() + "/res/" + StoryScript::pathOf(kOwnStory), json);
        // This has to follow the write: a lookup remembered from an earlier story at the same path
        // must not decide what is read now.
        Files::forgetLookups();
    }
    // On the map where a new role stands, with one actor "A".
    static bool playSteps(const std::string& steps) {
        // The steps go in bare, as JSON objects with commas between them, because the brackets of
        // the array are added here.
        writeStory(R"({"bg": {"mapInfo": {"mapid": 1001}},
                       "actors": {"A": {"shape": {"body": 1000130}, "xy": [131, 70]}}, "actions": [)" +
                   steps + "]}");
        return stage::init(kOwnStory);
    }

    static std::vector<Ref<BaseObject>> cast() {
        auto objects = ObjectMng::allObjects();
        std::erase_if(objects, [](const auto& object) { return object->m_ulDrawSceneType != kDrawInCutScene; });
        return objects;
    }
    std::vector<Value> placesAsked() const { return game.server.receivedScripts("L_C2S_M_1007"); }

    void expectClientIsBack() {
        // A failed ASSERT leaves this method alone, and the calling test goes on.
        ASSERT_FALSE(g_ShowStage);
        game.frames(8);  // for the server's answer
        ASSERT_TRUE(game.waitUntil([] { return MapManager::mMapValid && ObjectMng::getSelfObject(); }));
        for (const Layer layer : {Layer::WinLayer, Layer::HomeLayer, Layer::LoadingLayer, Layer::TipsLayer})
            EXPECT_TRUE(sceneLayer(layer).isVisible());
        EXPECT_TRUE(Home::screen()->isOnScreen());
        EXPECT_FALSE(sceneLayer(Layer::WinLayer2).child("stage"));
        EXPECT_EQ(SceneManager::getInstance().m_ulSceneType, 0);
        EXPECT_EQ(SceneManager::GetBindViewObjectId(), ObjectMng::m_selfOid);
        EXPECT_THAT(cast(), testing::IsEmpty());
        const auto isNight = [](const Node* child) { return dynamic_cast<const ColorLayer*>(child) != nullptr; };
        EXPECT_FALSE(std::ranges::any_of(DRObjectManager::getInstance().children(), isNight));
    }

    OnlineGame game;
};

}  // namespace vuro
