/*
 * Puts a player into an inhabited town and gives the NPC tests their means to wait, move and
 * touch. The constructor returns only once the guide has come and things have settled, so a test
 * can act at once. Moves go through the server, touches through the screen.
 */
#pragma once

#include "engine/world/SceneManager.h"
#include "network/Protocol.h"
#include "support/OnlineGame.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

// The player on the town square, among its people.
class NpcWorld : public testing::Test {
protected:
    static constexpr int kJiangZiya = 140001, kGuide = 140052, kWoodcutter = 140030;

    explicit NpcWorld(bool draw = false) : game({.draw = draw}) {
        game.server.options.inhabited = true;
        game.enterWorld();
        awaitNpc(kGuide);
        game.wait(1);
    }

    static BaseObject& me() { return *ObjectMng::getSelfObject(); }

    // Waits for the map to be valid as well as for the NPC. It throws on a timeout, so the
    // reference is never made from null.
    BaseObject& awaitNpc(int npcId) {
        if (!game.waitUntil([&] { return ObjectManager::getNpc(npcId) && MapManager::mMapValid; })) {
            throw std::runtime_error(valueToString("NPC ", npcId, " doesn't come"));
        }
        return *ObjectManager::getNpc(npcId);
    }

    // Stays on the current map; the wait lets the client follow the server.
    void standAt(Cell cell) {
        game.server.world.transfer(game.server.player(), {MapManager::mMapId, cell});
        game.wait(1);
    }

    void touchMap(Vec2 pixel) { game.touch(SceneManager::getInstance().toWorld(pixel)); }
    // An object's position is at its feet, so the touch aims a third of the way up the figure.
    void touch(const BaseObject& object) { touchMap(object.position() + Vec2(0, object.getObjectTopPos() / 3)); }
    void letMessagesPass() { game.wait(0.2); }
    // Counts from the start of the test, not since the last call.
    size_t talksSent() const { return game.server.received(C2S_TALKTO).size(); }

    OnlineGame game;
};

class DrawnNpcWorld : public NpcWorld {
protected:
    DrawnNpcWorld() : NpcWorld(true) {}
};

}  // namespace vuro
