#include "server/features/battle/Wire.h"

#include "core/constants/Battle.h"
#include "core/constants/BattleKeys.h"
#include "server/Collections.h"
#include "server/Saved.h"
#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::battle {

namespace {

constexpr double kTalkSeconds = 2, kPounceWait = 0.2;

Value unlessZero(int64_t number) { return number ? Value(number) : Value(); }
Value flag(const char* name) { return Value::table({{name, 1}}); }

int wireState(State state) {
    switch (state) {
        case State::Lying: return E_FSTATUS_DEAD + E_FSTATUS_ANTIFLY;
        case State::FlownOff: return E_FSTATUS_DEAD;
        case State::Left: return E_FSTATUS_ESCAPE;
        default: return 0;
    }
}

Value wireTag(const Change& change) {
    switch (change.tag) {
        case Change::Tag::Critical: return "CR";
        case Change::Tag::Drained: return "SUCK";
        case Change::Tag::Lingering: return "SDMGHP";
        case Change::Tag::Blocked: return "gedang";
        case Change::Tag::Restored: return change.what == Change::What::Mana ? "SRESSP" : "SRESHP";
        case Change::Tag::Furious: return "angry";
        case Change::Tag::Recoil: return "FANZHENG";
        default: return {};
    }
}

Value barRecord(const Change& change, const char* nowKey, const char* mostKey) {
    return Value::table({{g_DMG_POWER, change.amount},
                         {nowKey, change.now},
                         {mostKey, change.most},
                         {g_DMG_KEY, wireTag(change)},
                         {g_DMG_STATUSID, unlessZero(change.cause)},
                         {g_DMG_TXJ, unlessZero(change.covers)},
                         {"notback", unlessZero(change.cause != 0)}});
}

Value statusRecord(const Status& status) {
    return Value::table({{g_DMG_STATUS, status.id},
                         {g_DMG_ADD, 1},
                         {g_DMG_AR, status.addedIn},
                         {g_DMG_DRT, status.rounds},
                         {g_DMG_FENSHEN, unlessZero(statusRule(status.id).effect == Effect::Double)},
                         {g_DMG_MC, statusRule(status.id).mostStacks()},
                         {g_DMG_GNOREMIANYI, unlessZero(status.rounds == kLasting)}});
}

Value damageRecord(const Change& change) {
    using enum Change::What;
    switch (change.what) {
        case Life: return barRecord(change, g_DMG_CURHP, g_DMG_MAXHP);
        case Mana: return barRecord(change, g_DMG_CURSP, g_DMG_MAXSP);
        case MaxLife: return flag("rp").set(g_DMG_MHP, change.most);
        case Gains: return statusRecord(change.status);
        case Loses: return Value::table({{g_DMG_STATUS, change.status.id}});
        case Falls: return flag("dead").set("antifly", 1);
        case FliesOff: return flag("dead");
        case Reborn: return flag("reborn");
        case Dodges: return flag("dodge");
        case Parries: return flag("offset");
        case Absorbs: return flag(g_DMG_NOHURT);
        case Immune: return Value::table({{g_DMG_IMMUNE, "immune"}});
        case BreaksFree: return flag(g_DMG_OUTCTRL);
        case SealMisses: return flag("fyfail");
        case CurseMisses: return flag("miss");
        case DispelMisses: return flag("qsmiss");
        case Summons: return flag("summon").set("newpetid", toSaved(change.fighters));
        case HasNoRoom: return flag("summonFail");
        case Dismisses: return flag("delFighters").set("fighters", toSaved(change.fighters));
        case Swaps:
            return flag("changeLoc").set("fighters", toSaved(change.fighters)).set("locs", toSaved(change.locs));
        case Transforms:
            return Value::table({{g_DMG_CHANGESHAPE, change.id},
                                 {g_DMG_SCALING, change.scale},
                                 {"name", change.text},
                                 {"cl", change.hue}});
        case Says: return Value::table({{"talk", change.text}, {"dt", kTalkSeconds}});
        case ShowsSkill: return Value::table({{g_DMG_SKILLID, change.id}});
        case Appears: return Value::table({{g_DMG_KEY, "TESTSHOW"}, {g_DMG_POWER, change.amount}});
    }
    return {};
}

Value attackRecord(const Attack& attack) {
    return Value::table({{g_ATK_CMD, attack.manner},
                         {g_ATK_SK, attack.skill},
                         {g_ATK_SKP, attack.oneByOne ? 1 : 0},
                         {g_ATK_ID, attack.attacker},
                         {"t", attack.manner == Attack::Manner::Pounce ? Value(kPounceWait) : Value()},
                         {g_ATK_HP, unlessZero(attack.lifePaid)},
                         {g_ATK_SP, unlessZero(attack.manaPaid)},
                         {g_ATK_IID, unlessZero(attack.item)},
                         {g_ATK_TID, attack.targets.front()},
                         {g_ATK_TIDS, toSaved(std::vector(attack.targets.begin() + 1, attack.targets.end()))},
                         {g_ATK_FIDS, attack.followers.empty() ? Value() : toSaved(attack.followers)}});
}

struct ItemWriter {
    Value operator()(const Attack& attack) const { return withHurts("atk", attackRecord(attack)); }
    Value operator()(AtOnce) const { return Value::table({{"hurt", hurts}}); }
    Value operator()(Lingering) const { return withHurts("status", 1); }
    Value operator()(const StatusActs& acts) const {
        const Value item = withHurts("status_hurt", Value::table({{"id", acts.fighter}, {"status_id", acts.status}}));
        return acts.takesTime ? item : Value::table({{"hurt", Value::list({item})}});
    }
    Value operator()(const CallUp& call) const {
        return Value::table(
            {{"callup", Value::table({{"oldpetid", unlessZero(call.leaves)}, {"newpetid", call.joins}})}});
    }
    Value operator()(const Escape& escape) const {
        return about("escape", escape.fighter, {{"succ", escape.succeeds ? 1 : 0}});
    }
    Value operator()(const Talk& talk) const { return about("talk", talk.fighter, {{"msg", talk.text}}); }
    Value operator()(const ItemFails& failure) const { return about("item", failure.fighter, {{"code", failure.why}}); }
    Value operator()(const Hindrance& hindrance) const {
        return about("notice", hindrance.fighter, {{"code", hindrance.why}});
    }
    Value operator()(const Catch& attempt) const {
        return about("catch", attempt.fighter, {{"target_id", attempt.target}, {"code", attempt.result}});
    }

    Value withHurts(const char* kind, const Value& content) const {
        return Value::table({{kind, content}, {"hurt", hurts}});
    }
    static Value about(const char* kind, int fighter, std::initializer_list<Value::Entry> fields) {
        return Value::table({{kind, Value::table(fields).set("id", fighter)}});
    }

    Value hurts;
};

}  // namespace

int wireSide(int side, int ownSide) { return side == ownSide ? MY_SIDE : OTHER_SIDE; }

Value fighterRecord(const Fighter& fighter, int ownSide) {
    Value record = Value::table({{g_FI_TEAMID, fighter.team},
                                 {g_FI_INDEX, fighter.index},
                                 {g_FI_LOC, fighter.loc},
                                 {g_FI_FIGHTERINITPOS, fighter.loc},
                                 {g_FI_NAME, fighter.name},
                                 {g_FI_TYPE, fighter.kind},
                                 {g_FI_STAT, unlessZero(wireState(fighter.state))},
                                 {g_FI_BOSS, unlessZero(fighter.monsterId)},
                                 {g_FI_CHARID, unlessZero(fighter.kind == Kind::Role ? fighter.owner : 0)},
                                 {g_FI_SCALING, fighter.scale},
                                 {g_FI_FEATURE, fighter.looks},
                                 {g_FI_HIDEHP, unlessZero(fighter.hidesLife)},
                                 {g_FI_LEVEL, fighter.level},
                                 {g_FI_BODY, fighter.body},
                                 {g_FI_CL, unlessZero(fighter.hue)},
                                 {g_FI_JOB, unlessZero(fighter.job)},
                                 {g_FI_SIDE, wireSide(fighter.side, ownSide)},
                                 {g_FI_NOTEFFECT, 1},
                                 {"HP", fighter.life()},
                                 {"MHP", fighter.maxLife()},
                                 {"JN", fighter.mana()},
                                 {"MJN", fighter.maxMana()},
                                 {"addhide", unlessZero(fighter.lurks)}});
    if (const Skill* skill = fighter.peerlessSkill()) record.set("wushuang", skill->id).set("wushuanglv", skill->level);
    return record;
}

Value hurtList(const std::vector<Hurt>& hurts) {
    Value list = Value::list();
    for (const Hurt& hurt : hurts) {
        Value records = Value::list();
        for (const Change& change : hurt.changes) {
            for (int stack = 0; stack < change.status.stacks; ++stack) records.append(damageRecord(change));
        }
        list.append(Value::table({{"id", hurt.fighter}, {"dmg", records}}));
    }
    return list;
}

Value stepTable(const std::vector<Step>& steps) {
    Value table = Value::table();
    for (size_t i = 0; i < steps.size(); ++i) {
        table.set(std::to_string(i + 1),
                  Value::list({std::visit(ItemWriter{hurtList(steps[i].hurts)}, steps[i].deed)}));
    }
    return table;
}

Value statusList(const std::deque<Fighter>& fighters) {
    Value list = Value::list();
    for (const Fighter& fighter : fighters) {
        for (const Status& status : fighter.statuses) {
            for (int stack = 0; stack < status.stacks; ++stack)
                list.append(statusRecord(status).set(g_DMG_ID, fighter.index));
        }
    }
    return list;
}

Value outputList(const std::deque<Fighter>& fighters) {
    Value list = Value::list();
    for (const Fighter& fighter : fighters) {
        if (!fighter.hasEntered) continue;
        list.append(Value::table({{g_FI_INDEX, fighter.index},
                                  {"dealt", fighter.dealt},
                                  {"taken", fighter.taken},
                                  {"healed", fighter.healed}}));
    }
    return list;
}

Value slotEntry(const Battle& battle, const Fighter& fighter, int commandBits) {
    const auto entry = [&](const Skill& skill) {
        return Value::table(
            {{"id", skill.id}, {"level", skill.level}, {"cd", unlessZero(std::max(skill.readyIn - battle.round, 0))}});
    };
    Value skills =
        listOf(fighter.skills, [&](const Skill& skill) { return isCastable(skill) ? entry(skill) : Value(); });
    return Value::table({{"type", fighter.kind},
                         {"index", fighter.index},
                         {"cmdlist", commandBits},
                         {"value", skills.append(entry(fighter.normalAttack()))},
                         {"read", unlessZero(battle.commands.contains(fighter.index))}});
}

Value offerEntry(const Battle& battle, const Fighter& fighter) {
    constexpr const char* kStates[] = {"OK", "LACK", "CTR", "CD"};
    const Readiness readiness = battle.peerlessReadiness(fighter);
    const int rest = readiness == Readiness::Cooling ? fighter.peerlessSkill()->readyIn - battle.round : 0;
    return Value::table(
        {{"index", fighter.index}, {"state", kStates[static_cast<int>(readiness)]}, {"count", unlessZero(rest)}});
}

}  // namespace vuro::server::battle
