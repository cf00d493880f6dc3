/*
 * Brings a role into the running game and holds the steps that outings share: using an NPC's
 * service, waiting for a map and logging in again. The server's options are set before
 * enterWorld(), so that the role arrives with them. Tests read the server's side through role()
 * and the client's through me(), which needs the own object to exist.
 */
#pragma once

#include "engine/world/SceneManager.h"
#include "support/OnlineGame.h"
#include "ui/scene/GameScene.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

// A role of level 80 in the town, among its people.
class Outing : public testing::Test {
protected:
    static constexpr int kTown = 1001;

    explicit Outing(Game::Options options = {.draw = true}) : game(options) {
        game.server.options.inhabited = true;
        game.server.options.startLevel = 80;
        game.enterWorld();
    }

    static BaseObject& me() { return *ObjectMng::getSelfObject(); }
    static Vec2 onScreen(Vec2 pixel) { return SceneManager::getInstance().toWorld(pixel); }
    server::Role& role() { return game.server.player().role; }

    void takeFirstServiceOf(int npcId) {
        // A failed ASSERT returns from this helper alone; the test that called it runs on.
        ASSERT_TRUE(game.waitUntil([&] { return ObjectManager::getNpc(npcId); }));
        const BaseObject& npc = *ObjectManager::getNpc(npcId);
        game.server.world.transfer(game.server.player(), {kTown, {npc.GetPosX() + 4, npc.GetPosY() - 2}});
        game.wait(1);
        game.touch(onScreen(npc.position() + Vec2(0, npc.getObjectTopPos() / 3)));
        if (game.waitFor("choice1", 0.5)) game.tap("choice1");  // somebody strolls past in front
        game.tap("btnindex1__btnSel");
        game.wait(0.5);
    }

    void awaitMap(int mapId) {
        // The id by itself is not enough: the map must also be valid before a test looks for paths
        // or NPCs on it.
        ASSERT_TRUE(game.waitUntil([&] { return MapManager::mMapId == mapId && MapManager::mMapValid; }));
        game.wait(2);
    }

    void relogin() {
        game.server.world.remove(game.server.player());
        GameScene::Instance().clearToReLogin();
        game.enterWorld();
        game.wait(1);
    }


    OnlineGame game;
};

}  // namespace vuro
