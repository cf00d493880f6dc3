/*
 * Base fixture for the tests of how figures look. It starts the client, loads a town map and
 * offers records for players and traders, which go in through ObjectMng as server data does.
 * tell() feeds in a server message, and models() turns what is drawn into a short text that a test
 * can compare.
 */
#pragma once

#include <set>

#include "base/Json.h"
#include "config/world/BodyIds.h"
#include "core/constants/NodeTags.h"
#include "engine/widget/Label.h"
#include "network/Dispatch.h"
#include "network/NetSend.h"
#include "world/looks/ObjectDecorations.h"
#include "world/looks/ObjectEffects.h"
#include "world/looks/ObjectRiding.h"
#include "world/object/Object3D.h"
#include "world/object/PartSprite.h"
#include "world/registry/ServerObjects.h"

#include "engine/world/SceneManager.h"
#include "support/Game.h"

namespace vuro {

// The running client in a town, whose people come as the server would describe them.
class Looks : public testing::Test {
protected:
    static constexpr int64_t kMe = 1;
    static constexpr int kDeer = 1, kCrane = 201, kTurtle = 1001, kCloak = 108000, kBoarShape = 1000201;

    explicit Looks(bool draw = false) : game({.draw = draw}) {
        // The scene manager is a singleton and may already hang in a scene, so it is added only
        // when it has no parent.
        if (!scene.parent()) game.scene().add(scene.shared_from_this());
        EXPECT_TRUE(scene.loadMap("map/xinshoucun/xinshoucun.map", 80, 60));
        ObjectMng::m_selfOid = kMe;
        ObjectMng::setObjectViewNumber(300, 300);
    }

    static ObjectRecord player(int64_t oid, int role = 1) {
        // The role also serves as the body number, and the character id is the oid plus 100. Tests
        // rely on both: player 6 speaks as 106.
        return {.oid = oid,
                .type = OBJECT_HUMAN,
                .charId = 100 + oid,
                .job = role,
                .walk = {.from = Cell{80, 60}},
                .body = role,
                .feature = FeatureRecord{.weapon = {.w = firstWeaponShape(role)}},
                .name = "程远山"};
    }
    static ObjectRecord npc(int64_t oid, int id = 77001) {
        return {.oid = oid,
                .type = OBJECT_NPC,
                .id = id,
                .walk = {.from = Cell{80, 60}},
                .body = 1000502,
                .name = "杂货商"};
    }
    // Its models are still on their way.
    static BaseObject& add(const ObjectRecord& record) {
        ObjectMng::onAddObject(record);
        return *ObjectMng::getObject(record.oid);
    }
    BaseObject& arrived(const ObjectRecord& record) {
        BaseObject& object = add(record);
        // Two frames are enough here for the models to load, which add() does not wait for.
        game.frames(2);
        return object;
    }

    static Value json(std::string_view text) { return parseJson(text).value(); }
    void tell(std::string_view message, std::string_view data) {
        onSubMessageReceive(scriptMessage(message, json(data)));
        game.frames(2);
    }

    // The numbers of the models that are drawn, outermost first: "401 1 3000 5000".
    static std::string models(const Node& node) {
        // A hidden node hides whatever is below it, so a figure that is not drawn gives an empty
        // text.
        if (!node.isVisible()) return "";
        const auto* model = dynamic_cast<const PartSprite*>(&node);
        // Siblings are sorted as text, so the result does not depend on the order of the children:
        // 730 comes after 5000. Equal parts are kept.
        std::multiset<std::string> inner;
        for (const Node* child : node.children()) inner.insert(models(*child));
        std::string text = model ? std::to_string(model->mBodyId() - 1000000) : "";
        for (const std::string& part : inner) text += (text.empty() || part.empty() ? "" : " ") + part;
        return text;
    }

    // Must stay above the scene: members are set up in this order, and the client has to exist
    // before the scene manager is fetched.
    Game game;
    SceneManager& scene = SceneManager::getInstance();
};

}  // namespace vuro
