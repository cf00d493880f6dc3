/*
 * Reads the changes that a hit or status makes on fighters from message values into typed records.
 * readHurtList walks the fighters and calls readDamageRecord for each change, which fills one
 * record in groups through the helpers. Numbers that may be missing stay optional, since the
 * record's own tests tell a life change from a skill point change by which of them are present.
 */
#include "features/battle/records/DamageRecord.h"

#include "base/PlainName.h"
#include "core/constants/BattleKeys.h"

namespace vuro {

namespace {

DamageKey keyNamed(std::string_view name) {
    using enum DamageKey;
    // Names must match exactly, including case; a missing or unknown one ends as None.
    constexpr std::pair<std::string_view, DamageKey> kKeys[] = {
        {"CR", CR},         {"SUCK", SUCK},   {"SDMGHP", SDMGHP},     {"gedang", gedang},    {"SRESHP", SRESHP},
        {"SRESSP", SRESSP}, {"angry", angry}, {"FANZHENG", FANZHENG}, {"TESTSHOW", TESTSHOW}};
    for (const auto& [text, key] : kKeys) {
        if (text == name) return key;
    }
    return None;
}

// It becomes part of a path.
std::string plainName(const Value& value) {
    const std::string name = value.toText();
    // A name that fails the test is dropped whole, not trimmed, so no part of it reaches the path.
    return isPlainName(name) ? name : "";
}

void readStatus(const Value& from, DamageRecord& record) {
    record.status = from[g_DMG_STATUS].maybeInt64();
    record.add = from[g_DMG_ADD].isTruthy();
    record.duration = from[g_DMG_DRT].maybeInt();
    record.addedRound = from[g_DMG_AR].maybeInt();
    // A status sent without a stack count counts as one stack.
    record.stacks = from[g_DMG_MC].toInt(1);
    record.cannotDispel = from[g_DMG_GNOREMIANYI].toInt() == 1;
    record.owner = from[g_DMG_ID].maybeInt();
    record.fenshen = from[g_DMG_FENSHEN].toInt();
}

void readReplacements(const Value& from, DamageRecord& record) {
    record.rp = from["rp"].toInt() == 1;
    // Empty means that the message gives no new value, which differs from a new value of 0; the
    // same goes for the next three.
    record.newHp = from[g_DMG_HP].maybeInt64();
    record.newMaxHp = from[g_DMG_MHP].maybeInt64();
    record.newSp = from[g_DMG_SP].maybeInt64();
    record.newMaxSp = from[g_DMG_MSP].maybeInt64();
    record.changeShape = from[g_DMG_CHANGESHAPE].toInt64();
    record.scaling = from[g_DMG_SCALING].maybeInt();
    record.cl = from["cl"].maybeInt();
    record.name = from["name"].maybeText();
}

// The conditions differ by field: most accept whatever is truthy, notback takes a number other
// than 0, and summonFail only 1. Keep them apart when adding a flag.
void readFlags(const Value& from, DamageRecord& record) {
    record.noHurt = from[g_DMG_NOHURT].isTruthy();
    record.outCtrl = from[g_DMG_OUTCTRL].isTruthy();
    record.dodge = from["dodge"].isTruthy();
    record.offset = from["offset"].isTruthy();
    record.fyfail = from["fyfail"].isTruthy();
    record.miss = from["miss"].isTruthy();
    record.qsmiss = from["qsmiss"].isTruthy();
    record.dead = from["dead"].isTruthy();
    record.antifly = from["antifly"].isTruthy();
    record.reborn = from["reborn"].isTruthy();
    record.notback = from["notback"].toInt() != 0;
    record.summonFail = from["summonFail"].toInt() == 1;
    record.delFighters = from["delFighters"].isTruthy();
    record.changeLoc = from["changeLoc"].isTruthy();
}

}  // namespace

DamageRecord readDamageRecord(const Value& from) {
    DamageRecord record;
    // Presence matters here: power with curHp makes a life change, while power with curSp and no
    // curHp makes a skill point change. A default of 0 would blur the two.
    record.power = from[g_DMG_POWER].maybeInt64();
    record.curHp = from[g_DMG_CURHP].maybeInt64();
    record.maxHp = from[g_DMG_MAXHP].maybeInt64();
    record.curSp = from[g_DMG_CURSP].maybeInt64();
    record.maxSp = from[g_DMG_MAXSP].maybeInt64();
    record.key = keyNamed(from[g_DMG_KEY].toText());
    record.causeStatus = from[g_DMG_STATUSID].toInt64();
    record.protects = from[g_DMG_TXJ].toInt();
    record.immune = plainName(from[g_DMG_IMMUNE]);
    record.skillId = from[g_DMG_SKILLID].maybeInt64();
    readStatus(from, record);
    readReplacements(from, record);
    readFlags(from, record);
    // New indexes count only under a truthy summon; otherwise the list stays empty even if
    // newpetid is sent.
    if (from["summon"].isTruthy()) record.summoned = readIndexes(from["newpetid"]);
    record.fighters = readIndexes(from["fighters"]);
    record.locs = readIndexes(from["locs"]);
    record.talk = from["talk"].maybeText();
    record.dt = from["dt"].maybeNumber();
    return record;
}

HurtList readHurtList(const Value& list) {
    HurtList entries;
    for (const Value& from : list.items()) {
        const auto id = from["id"].maybeInt();
        // Only a missing id skips the entry and its changes; an id of 0 is kept. Entries that
        // repeat an id are not merged, so the message's order survives.
        if (!id) continue;
        entries.push_back({*id, {}});
        for (const Value& record : from["dmg"].items()) entries.back().dmg.push_back(readDamageRecord(record));
    }
    return entries;
}

std::vector<int> readIndexes(const Value& oneOrList) {
    // The sender may give one bare number or a list: 7 gives {7}, and the list 7, 9 gives {7, 9}.
    // The braces make one element of that value, not a vector of that length.
    if (const auto one = oneOrList.maybeInt()) return {*one};
    std::vector<int> indexes;
    for (const Value& item : oneOrList.items()) indexes.push_back(item.toInt());
    return indexes;
}

}  // namespace vuro
