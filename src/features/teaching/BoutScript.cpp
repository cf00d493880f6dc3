/*
 * Translates the rows of the teaching tables into the fighter records and fight steps that the
 * battle code plays. Damage goes through the caller's HpBook, which stands in for a server's count
 * of health. Building a round therefore changes the book, and rows must be handled in the order
 * they are played.
 */
#include "features/teaching/BoutScript.h"

#include <cmath>

#include "config/combat/SkillsConf.h"
#include "config/combat/fight/TestFightInfoConf.h"
#include "core/constants/BattleKeys.h"
#include "core/constants/Objects.h"
#include "world/object/BaseObject.h"
#include "world/player/ObjectManager.h"

namespace vuro::BoutScript {

namespace {

using Row = TestFightInfoRow;

Value ChangeKey(Value record) {
    const std::pair<const char*, Value> wireKeys[] = {{"power", g_DMG_POWER},  {"statusId", g_DMG_STATUSID},
                                                      {"key", g_DMG_KEY},      {"tag", g_DMG_TAG},
                                                      {"drt", g_DMG_DRT},      {"ar", g_DMG_AR},
                                                      {"add", g_DMG_ADD},      {"m", g_DMG_M},
                                                      {"mc", g_DMG_MC},        {"fenshen", g_DMG_FENSHEN},
                                                      {"status", g_DMG_STATUS}};
    for (const auto& [name, wireKey] : wireKeys) {
        // Adds the wire key beside the readable one, so that readDamageRecord finds the value.
        // Fields that the row lacks stay absent.
        if (record.has(name)) record.set(wireKey, Value(record[name]));
    }
    return record;
}

// Without the escapes.
HurtList hurtsOf(const Row::Hurts& hurts, HpBook& book) {
    HurtList list;
    for (const auto& [fighter, hits] : hurts) {
        // A fighter gets an entry even if all his hits are escapes; its damage list is then empty.
        list.push_back({fighter, {}});
        for (const ScriptedDamage& hit : hits) {
            if (hit.escape != 0) continue;
            DamageRecord& record = list.back().dmg.emplace_back(readDamageRecord(ChangeKey(hit.toValue())));
            if (hit.power == 0 || !book.has(fighter)) continue;
            // Power is negative for damage and positive for healing, the reverse of what the book
            // takes. From 500 of 600, a power of -120 gives 380 and a following +50 gives 430.
            // Each record thus shows the health right after its own hit.
            record.curHp = book.GetNewCurrHp(fighter, -hit.power);
            record.maxHp = book.GetMapHp(fighter);
        }
    }
    return list;
}

FightStep CheckFightData(const Row& row, HpBook& book) {
    const int attacker = row.fightatk.entry(1), skill = row.fightskill.entry(1);
    HurtList hurt = hurtsOf(row.fightinfo, book);
    // Without a struck fighter there is no target for an attack, so the damage is reported alone.
    // The check also guards the access to the first element below.
    if (row.fighthurt.empty()) return {result::StatusEffectDamage{attacker, skill, std::move(hurt)}};
    const AttackRecord atk{
        .cmd = SkillsConf::getSkillById(skill).ws > 0 ? AttackCommand::Peerless : AttackCommand::NamedSkill,
        .skillId = skill,
        .skp = row.fightskp.entry(1),
        .attacker = attacker,
        .target = row.fighthurt[0],
        .furtherTargets = {row.fighthurt.begin() + 1, row.fighthurt.end()}};
    return {result::Attack{atk, std::move(hurt)}};
}

FightStep CheckSatausData(const Row& row, HpBook& book) {
    FightStep step;
    for (const auto& [fighter, hits] : row.statuinfo) {
        for (const ScriptedDamage& hit : hits) {
            // Each escape becomes a step of its own, ahead of the single step that holds the
            // damage of the whole row.
            if (hit.escape != 0) step.emplace_back(result::Escape{fighter, hit.escape});
        }
    }
    step.emplace_back(result::StatusDamage{hurtsOf(row.statuinfo, book)});
    return step;
}

}  // namespace

FighterRecord recordOf(const TestFighterRow& row) {
    // A body of 0 marks the player's own fighter, who takes his looks from the real role.
    const bool isPlayer = row.body == 0;
    FighterRecord record{.index = row.index, .side = row.side, .loc = row.loc};
    record.name = row.name.empty() ? ObjectManager::myName() : std::string(row.name);
    record.body = isPlayer ? ObjectManager::myBody() : row.body;
    if (row.side == OTHER_SIDE) record.type = g_OBJECT_MONSTER;
    // Comes after the side check, so the player stays human on either side.
    if (isPlayer) record.type = g_OBJECT_HUMAN;
    // Stored in hundredths: 1.2 becomes 120. Rounding keeps a product just below a whole number
    // from losing one.
    if (row.scale > 0) record.scaling = int(std::lround(row.scale * 100));
    if (!row.wbody.empty()) {
        const BaseObject* me = ObjectManager::getSelfObject();
        record.feature = FighterFeature{};
        // A first entry of 0 means the weapon the player carries now. It stays 0 while he has no
        // object in the world.
        record.weapon = row.wbody[0] == 0 && me ? me->weaponbody : row.wbody[0];
    }
    record.addHide = row.addhide == 1;
    record.hp = std::min(row.HP, row.MHP), record.maxHp = row.MHP;
    record.sp = row.JN, record.maxSp = row.MJN;
    return record;
}

std::vector<FightStep> roundOf(int test, int bout, int jobClass, HpBook& book) {
    std::vector<FightStep> steps;
    for (const Row* row : testFightInfoConf::getFight(test, bout, jobClass))
        steps.push_back(row->fightstate == Row::kAttack ? CheckFightData(*row, book) : CheckSatausData(*row, book));
    // Status rows follow the fight rows and go on from the health those left in the book.
    for (const Row* row : testFightInfoConf::getStatus(test, bout)) steps.push_back(CheckSatausData(*row, book));
    return steps;
}

}  // namespace vuro::BoutScript
