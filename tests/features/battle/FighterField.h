/*
 * Sets up a battle scene with four placed fighters for each test and takes it down afterwards.
 * Tests describe damage and statuses with the small record helpers, and show turns such records
 * into a step played at once on the struck fighter. The scene is built in the constructor's body,
 * when game already exists, and removed in the destructor's body, while game is still alive.
 */
#pragma once

#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/DamageDisplay.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"
#include "support/Game.h"
#include "ui/figure/EquipShapes.h"

namespace vuro {

// The bare field, with two fighters a side and no server.
class FighterField : public testing::Test {
protected:
    static constexpr int kHero = 1, kPet = 2, kWolf = 11, kBoar = 12;
    static constexpr double kFrame = 1.0 / 30;

    explicit FighterField(const Game::Options& options = {}) : game(options) {
        TCombat::buildScene();
        combat().bout = 1;
        place(kHero, 1, 1);
        place(kPet, 6, 203);
        place(kWolf, 1, 202);
        place(kBoar, 3, 201);
        game.frames();
    }
    ~FighterField() override { TCombat::removeScene(); }

    // The index decides the side, with 11 and above on the other one. Bodies up to 100 are human,
    // so 202 gives a monster.
    static FighterRecord recordOf(int index, int loc, int body) {
        return {.index = index,
                .side = index < kWolf ? MY_SIDE : OTHER_SIDE,
                .loc = loc,
                .name = valueToString("战士", index),
                .type = body <= 100 ? g_OBJECT_HUMAN : g_OBJECT_MONSTER,
                .body = body,
                .weapon = GetEquipWeaponByBody(body),
                .hp = 1000,
                .sp = 100,
                .maxHp = 1000,
                .maxSp = 100};
    }
    static void place(int index, int loc, int body) { TCombat::AddFighterLayer(recordOf(index, loc, body)); }
    static TFighter& at(int index) { return *TFighter::Get(index); }

    // The two amounts are independent: hp(-1, 9) reports a loss of 1 and leaves 9, whatever the
    // fighter had before.
    static DamageRecord hp(int64_t change, int64_t now, DamageKey key = DamageKey::None) {
        return {.power = change, .curHp = now, .maxHp = 1000, .key = key};
    }
    static DamageRecord gains(int status) { return {.status = status, .add = true}; }
    static DamageRecord loses(int status) { return {.status = status}; }

    // Returns how long the display takes, for the caller to wait out. No game time passes in here.
    static double show(int index, const DamageList& records, const DamageCause& cause = {}) {
        ActionStep step;
        const double seconds = ShowDmg(step, at(index), records, cause);
        at(index).actList.PlayActionNow(step);
        return seconds;
    }

    static bool isHome(int index) { return (at(index).GetXY() - at(index).GetDefalutXY()).length() < 0.01f; }

    Game game;
};

}  // namespace vuro
