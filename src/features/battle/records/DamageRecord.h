#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Value.h"

namespace vuro {

// The tag of a change (`g_DMG_KEY`); None also stands for a tag that means nothing here.
enum class DamageKey { None, CR, SUCK, SDMGHP, gedang, SRESHP, SRESSP, angry, FANZHENG, TESTSHOW };

// One change on one fighter; also the record of a status that a fighter keeps. Fighters are named by server index.
struct DamageRecord {
    std::optional<int64_t> power;                       // signed change; with TESTSHOW the fighter to show
    std::optional<int64_t> curHp, maxHp, curSp, maxSp;  // after the change
    DamageKey key = DamageKey::None;
    int64_t causeStatus = 0;  // g_DMG_STATUSID
    int protects = 0;         // g_DMG_TXJ: the fighter in whose place this one takes the hit

    std::optional<int64_t> status;  // added or removed
    bool add = false;
    std::optional<int> duration, addedRound;  // g_DMG_DRT, g_DMG_AR
    int stacks = 1;                           // g_DMG_MC
    bool cannotDispel = false;                // g_DMG_GNOREMIANYI
    std::optional<int> owner;                 // g_DMG_ID, in the status list of a whole fight
    int fenshen = 0;

    bool rp = false;                                          // one of the next four replaces its value
    std::optional<int64_t> newHp, newMaxHp, newSp, newMaxSp;  // g_DMG_HP, _MHP, _SP, _MSP
    int64_t changeShape = 0;                                  // a body id; with it the next three
    std::optional<int> scaling, cl;
    std::optional<std::string> name;

    std::string immune;  // a font's name, checked to be a plain one; empty for none
    std::optional<int64_t> skillId;
    bool noHurt = false, outCtrl = false, dodge = false, offset = false, fyfail = false, miss = false, qsmiss = false;
    bool dead = false, antifly = false, reborn = false, notback = false;

    std::vector<int> summoned;  // `newpetid` of a record with `summon`
    bool summonFail = false, delFighters = false, changeLoc = false;
    std::vector<int> fighters, locs;  // locs count from 0

    std::optional<std::string> talk;
    std::optional<double> dt;  // seconds

    bool isHpChange() const { return power && curHp && key != DamageKey::TESTSHOW; }
    bool isSpChange() const { return power && curSp && !curHp && key != DamageKey::TESTSHOW; }
};
using DamageList = std::vector<DamageRecord>;

struct HurtEntry {
    int id = 0;
    DamageList dmg;
};
using HurtList = std::vector<HurtEntry>;

DamageRecord readDamageRecord(const Value& record);
HurtList readHurtList(const Value& list);  // without the entries that name no fighter
std::vector<int> readIndexes(const Value& oneOrList);

}  // namespace vuro
