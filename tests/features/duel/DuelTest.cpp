// The ways from the map into a fight.
#include "features/battle/Fights.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/features/battle/Fight.h"
#include "support/OnlineGame.h"
#include "support/Peer.h"
#include "world/click/ObjectClicks.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

// Waits until the client knows the object, then clicks it as a player would. A failed ASSERT_TRUE
// leaves only this function: the missing object isn't clicked, but the calling test goes on.
void target(OnlineGame& game, int64_t oid) {
    ASSERT_TRUE(game.waitUntil([&] { return ObjectManager::getObject(oid) != nullptr; }));
    ObjectManager::clickObject(ObjectManager::getObject(oid));
}

TEST(Duel, IsAskedForRefusedAndAccepted) {
    OnlineGame game({.draw = true});
    game.enterWorld();
    Peer other(game.server, "路人甲");
    other.enter();
    const Value me = Value::table({{"cid", game.server.player().role.charid}});
    // The comma operators run three steps in order: select the other player, tap the duel button,
    // and give the invitation 0.3 seconds to reach the server.
    const auto invite = [&] { target(game, other.oid()), game.tap("btnDuel"), game.wait(0.3); };
    invite();
    // A reply of 0 refuses. The reply is set on a copy, so that me still holds nothing but the cid
    // when it is sent again further down.
    other.send(C2S_FIGHTPK_REPLY, Value(me).set("reply", 0));
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("路人甲拒绝了你的切磋比试邀请"); }));
    // Asking again right after a refusal must not reach the other player. The client is told to
    // wait instead.
    invite();
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("切磋比试邀请被拒，需要等待"); }));

    // The roles are swapped here: the peer asks by script, and the cid names the player who is
    // invited.
    other.script("c2s_fight_pk", me);
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("路人甲想邀请你切磋比试，是否同意？"); }));
    game.wait(0.5);
    game.shot("duel/question");
    game.tap("btn_sure");
    EXPECT_TRUE(game.waitUntil(Fights::isShown));
    game.wait(1);
    game.shot("duel/begun");
    // This opens the question whether to run away and leaves it unanswered, so that the peer's
    // quitting has an open dialog to clear. Both the victory message and the missing question are
    // checked afterwards.
    game.tap("run");
    EXPECT_TRUE(game.seesText("是否逃跑"));
    other.send(C2S_QUIT_FIGHT);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("切磋胜利"); }));
    EXPECT_FALSE(game.seesText("是否逃跑"));
}

// However and whenever the other goes, the one who stays is told, and waits for nobody.
TEST(Duel, EndsWhenTheOtherHasGone) {
    using Phase = server::battle::Fight::Phase;
    OnlineGame game({.draw = true});
    game.enterWorld();
    Peer other(game.server, "路人甲");
    // Each way has its name, the act itself and the seconds the client may take to close the
    // fight. A lost link gets the server's grace time plus 2, since the server waits that long for
    // a return.
    const std::tuple<const char*, std::function<void()>, double> ways[] = {
        {"gives up", [&] { other.send(C2S_QUIT_FIGHT); }, 1},
        {"quits", [&] { other.send(C2S_QUIT); }, 1},
        {"loses his link", [&] { other.disconnect(); }, server::World::kGraceSeconds + 2},
    };
    // Two phases times three ways make six fights in the same game, so each round has to leave the
    // client ready for the next.
    for (const Phase phase : {Phase::Commanding, Phase::Showing}) {
        for (const auto& [way, leave, seconds] : ways) {
            // Giving up leaves the peer in the world, but the other two ways take away its link or
            // its role. It enters again only if one of them is missing.
            if (!other.isConnected() || !game.server.world.find(other.role().charid)) other.enter();
            game.wait(0.5);
            // Both sides get the same setting before the fight begins. With automatic fighting on,
            // the fight moves on to Showing by itself; with it off, it stays in Commanding, as
            // nobody here gives a command.
            for (server::Player* player : {&game.server.player(), &game.server.player("路人甲")})
                player->role.state<server::battle::AutoFight>().on = phase == Phase::Showing;
            other.script("c2s_fight_pk", Value::table({{"cid", game.server.player().role.charid}}));
            game.tap("btn_sure");
            ASSERT_TRUE(game.waitUntil(Fights::isShown));
            const auto fight = fightOf(game.server.player());
            for (const auto& one : fight->battle().fighters) {  // nobody falls before
                // The loop sees the fighters as const, hence the cast. HP and its maximum are
                // raised together, so that a million HP outlasts the blows and the fight can end
                // only by the leaving.
                server::Attributes& attributes = const_cast<server::battle::Fighter&>(one).attributes;
                attributes[server::Attr::HP] = attributes[server::Attr::MHP] = 1'000'000;
            }
            ASSERT_TRUE(game.waitUntil([&] { return fight->phase() == phase; }));
            game.wait(1);
            leave();
            // The time runs from leave(), so this checks how soon the fight closes and not just
            // that it does.
            EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }, seconds))
                << way << " in phase " << int(phase);
            EXPECT_TRUE(game.waitUntil([&] { return game.seesText("对方已离开战斗，切磋胜利"); }, 1)) << way;
            game.wait(1);
            game.shot(valueToString("duel/", phase == Phase::Showing ? "showing " : "commanding ", way));
            // Closes the message, so that the next round doesn't find the text of this one.
            game.tap("btnOk");
        }
    }
}

TEST(Duel, AQuestionGoesWithWhoHasAsked) {
    OnlineGame game({.draw = true});
    game.enterWorld();
    Peer other(game.server, "路人甲");
    other.enter();
    other.script("c2s_fight_pk", Value::table({{"cid", game.server.player().role.charid}}));
    ASSERT_TRUE(game.waitFor("btn_sure"));
    // The peer goes while its question is still open. The dialog must close by itself, and a
    // notice must say why.
    other.send(C2S_QUIT);
    EXPECT_TRUE(game.waitUntil([&] { return !game.sees("btn_sure"); }, 1));
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("路人甲已离开，邀请已失效"); }, 2));
    game.shot("duel/withdrawn");
}

TEST(Duel, AFightingPlayerCanBeWatched) {
    OnlineGame game;
    game.enterWorld();
    Peer other(game.server, "路人甲");
    other.enter();
    target(game, other.oid());
    // The bar is opened while the peer is still idle and offers a duel. The fight starts only
    // afterwards, so the bar has to offer watching without a second click.
    EXPECT_TRUE(game.waitFor("btnDuel"));
    server::fightMonsters(game.server.player("路人甲"), {10001});
    game.tap("btnWatch");
    ASSERT_TRUE(game.waitUntil(Fights::isShown));
    // Reads the newest fight state the peer was sent. back() needs at least one such message, so
    // this is called only after the fight has been shown.
    const auto state = [&] { return other.received(S2C_IN_FIGHT).back(); };
    const Value me = game.server.player().role.oid();
    EXPECT_EQ(state(), Value::table({{"1", 2}, {"2", me}})) << "the others see that he watches";
    // When the fighter quits, the watcher's view closes too, and his state goes from 2 back to 0
    // for the others.
    other.send(C2S_QUIT_FIGHT);
    EXPECT_TRUE(game.waitUntil([] { return !Fights::isShown(); }));
    EXPECT_EQ(state(), Value::table({{"1", 0}, {"2", me}}));
}

TEST(MapMonster, IsChallengedFromItsBarAndBeaten) {
    OnlineGame game({.draw = true});
    // Both options are set before the role enters, so that it meets a map with monsters and is
    // strong enough to win.
    game.server.options.inhabited = true;
    game.server.options.startLevel = 20;
    game.enterWorld();
    server::Player& player = game.server.player();
    game.server.world.transfer(player, server::freePlaceNear({1002, {56, 36}}));
    Value objects;
    game.server.world.listingObjects(player, objects);
    const auto isBoar = [](const Value& record) { return record["3"] == "野猪"; };
    game.wait(3);
    // In a listed record "3" is the name and "1" the object id. The place must have a boar in its
    // list, as the found record is read at once.
    target(game, (*std::ranges::find_if(objects.items(), isBoar))["1"].toInt64());
    game.wait(0.5);
    game.shot("duel/monster");
    // Nobody gives commands in this test, so the player must fight automatically for the battle to
    // end within the 120 seconds below.
    player.role.state<server::battle::AutoFight>().on = true;
    game.tap("btnFight");
    ASSERT_TRUE(game.waitUntil(Fights::isShown));
    game.wait(4.2);
    game.shot("duel/boars");
    ASSERT_TRUE(game.waitUntil([] { return !Fights::isShown(); }, 120));
    EXPECT_GT(player.role.exp, 0);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("经验"); }));
}

}  // namespace
}  // namespace vuro
