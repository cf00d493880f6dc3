// What a fight with all its places filled may cost in time and memory.
#include "Measures.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/StatusConf.h"
#include "engine/Background.h"
#include "engine/sprite/KMResourceManager.h"
#include "features/battle/ScriptedFight.h"
#include "network/Protocol.h"
#include "ui/effects/ResData.h"

namespace vuro {
namespace {

constexpr int kPlaces = 16, kRoleBodies = 14, kFirstFoe = 101;

class BattleLimits : public ScriptedFight {
protected:
    // Every role's body, and a different pet's on each other place.
    static Value fullField() {
        std::vector<int> bodies;
        for (int body = 1; body <= kRoleBodies; ++body) bodies.push_back(body);
        for (const PetRow& pet : PetsConf::data()) {
            if (pet.id > 100) bodies.push_back(pet.body);
        }
        Value list;
        for (int i = 0; i < 2 * kPlaces; ++i) {
            const bool own = i < kPlaces;
            list.append(wire::fighter(own ? 1 + i : kFirstFoe + i - kPlaces, i % kPlaces, valueToString("侠客", i),
                                      i < kRoleBodies ? g_OBJECT_HUMAN : g_OBJECT_MONSTER, bodies[i % bodies.size()])
                            .set(g_FI_SIDE, own ? MY_SIDE : OTHER_SIDE));
        }
        return list;
    }

    // The next skill of the table, on five targets, each of which also takes the next status.
    Value nextAttack() {
        const auto skills = SkillsConf::data();
        const auto statuses = StatusConf::data();
        while (skills[++skill_ % skills.size()].mtype == 2) {
        }
        const bool own = ++turn_ % 2;
        Value targets, hurts;
        for (int i = 0; i < 5; ++i) {
            const int target = (own ? kFirstFoe : 1) + (turn_ + 3 * i) % kPlaces;
            const Value status =
                Value::table({{g_DMG_STATUS, statuses[++status_ % statuses.size()].id}, {g_DMG_ADD, 1}});
            hurts.append(wire::hurtOf(target, {wire::hpChange(-1234, 500).set(g_DMG_KEY, i == 0 ? "CR" : ""), status}));
            if (i > 0) targets.append(target);
        }
        const Value more =
            Value::table({{g_ATK_SK, skills[skill_ % skills.size()].id}, {g_ATK_CMD, 1}, {g_ATK_TIDS, targets}});
        return wire::attack((own ? 1 : kFirstFoe) + turn_ / 2 % kPlaces, hurts[1]["id"].toInt(), {}, more)
            .set("hurt", hurts);
    }

    void frame() {
        game.server.settle();
        Background::settle();
        const auto pass = [&] {
            game.frames();
            Director::drawFrame();  // the walk over the scene, without drawing calls
        };
        if (!counted) return pass();
        const double cost = instructionsOf(pass);
        slowest = std::max(slowest, cost);
        total += cost;
        ++frames;
    }

    void fight(int attacks, bool batched) {
        server::Player& player = game.server.player();
        player.send(S2C_FIGHT_BEGIN, Value::table({{g_BF_FIGHTTYPE, g_FIGHT_SUBTYPE_QUICK_FIGHT},
                                                   {g_BF_FIGHTSPEEDUP, batched ? 2 : 0}}));
        player.send(S2C_FIGHT_FIGHTERS, fullField());
        player.send(S2C_FIGHT_BOUT, Value::table({{"bout", 1}}));
        for (int i = 0; i < 30; ++i) frame();
        ASSERT_EQ(TFighter::all().size(), 2u * kPlaces);

        std::vector<Value> steps(attacks);
        std::ranges::generate(steps, [&] { return nextAttack(); });
        player.send(S2C_FIGHT_RESULT, wire::roundOf(++rounds, steps));
        for (int left = 300 * attacks; confirmed().empty(); --left, frame()) ASSERT_GT(left, 0) << "stalled";
        player.send(S2C_FIGHT_END);
        for (int i = 0; i < 10; ++i) frame();
        ASSERT_FALSE(Fights::isShown());
        game.server.requests = {};
        game.server.webRequests = {};
    }

    bool counted = false;
    double slowest = 0, total = 0;
    int frames = 0;

private:
    size_t skill_ = 0, status_ = 0;
    int turn_ = 0;
};

TEST_F(BattleLimits, FramesFromTheFirstMessageOn) {
    counted = true;
    for (const bool batched : {false, true}) fight(8, batched);
    expectBelow(0.7, total / frames, "a frame of a full battle");
    expectBelow(40, slowest, "its slowest frame");
}

TEST_F(BattleLimits, MemoryAfterSixHundredFights) {
    const auto fightTimes = [&](int count) {
        for (int i = 0; i < count && !HasFailure(); ++i) fight(8, true);
        // Which effects stay loaded depends on the skills of the last fight.
        ResReleaseCache(true);
        KMResourceManager::removeUnusedResource();
    };
    fightTimes(60);  // fills the caches
    const double before = megabytesInUse();
    fightTimes(600);
    std::printf("from %.1f MB\n", before);
    // What the last fights leave loaded differs by up to 2 MB; a leak of 5 KB a fight would come on top.
    expectBelow(3, megabytesInUse() - before, "MB more after 600 fights");
}

}  // namespace
}  // namespace vuro
