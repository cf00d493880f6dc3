#pragma once

#include <string_view>
#include <vector>

#include "base/Value.h"
#include "config/SmallList.h"

// The scripts of the teaching fights.
namespace vuro {

// One change on a fighter. What is 0 or empty is not part of it.
struct ScriptedDamage {
    int power = 0;  // change of health
    int statusId = 0;
    std::string_view key;
    int tag = 0, drt = 0, ar = 0, add = 0, m = 0, mc = 0, fenshen = 0, status = 0;
    std::string_view talk;
    int dt = 0;  // s for which `talk` stays
    int dead = 0, escape = 0;

    Value toValue() const;  // under the names of the members
};

struct ScriptedHurt {
    int fighter = 0;
    SmallList<ScriptedDamage, 2> hits;
};

struct TestFightInfoRow {
    enum Kind { kTalk = 1, kAttack, kStatus, kHurt };
    using Hurts = SmallList<ScriptedHurt, 3>;

    int index = 0;
    int test = 0, bout = 0;
    int fightstate = kTalk;

    std::string_view talkinfo;  // rich string; "#selfname" stands for the player's name
    std::string_view talkname;  // empty: the player's
    SmallList<int, 1> talkbody;
    int soundId = 0;
    SmallList<int, 4> talkshowindex;  // hidden fighters that appear after the line

    SmallList<int, 1> fightjob;  // job class; empty or 0 for all
    SmallList<int, 1> fightatk;
    SmallList<int, 3> fighthurt;   // the main target first
    SmallList<int, 1> fightskill;  // without a target: a status
    SmallList<int, 1> fightskp;
    Hurts fightinfo;  // of an attack
    Hurts statuinfo;  // of a status change or a hurt
};

namespace testFightInfoConf {

using Rows = std::vector<const TestFightInfoRow*>;

const TestFightInfoRow* getInfoByIndex(int index);
Rows getTalk(int test, int bout);
Rows getFight(int test, int bout, int jobClass);  // attacks and hurts
Rows getStatus(int test, int bout);

}  // namespace testFightInfoConf

}  // namespace vuro
