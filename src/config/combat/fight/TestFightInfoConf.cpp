/*
 * Holds the script of a teaching fight as one constant table and hands out its rows by bout and
 * kind. Small builders fill just the fields that a kind of row uses, and the rows are then
 * numbered in script order. For a bout a caller asks for the talk, the fight rows that suit the
 * player's job class, and the status changes. ScriptedDamage::toValue turns a single change into a
 * table.
 */
#include "config/combat/fight/TestFightInfoConf.h"

#include <array>

#include "config/Table.h"

namespace vuro {
namespace {

using Row = TestFightInfoRow;
using enum Row::Kind;

constexpr int kTest = 4;
// These are the indexes of the cast in TestFighterConf and have to agree with it.
constexpr int kPlayer = 1, kWen = 2, kYuanshi = 3, kJiFa = 7, kDaode = 8, kDeng = 11;
constexpr int kLady = 31, kFollower = 33, kOtherFollower = 36;

// Arrivals names fighters that the cast starts as hidden. They have to be called before they act:
// the third opening line brings the four who join in during bout 1.
constexpr Row line(int bout, std::string_view name, int body, int voice, std::string_view text,
                   SmallList<int, 4> arrivals = {}) {
    return {.test = kTest,
            .bout = bout,
            .talkinfo = text,
            .talkname = name,
            .talkbody = {body},
            .soundId = voice,
            .talkshowindex = arrivals};
}

// The targets and the keys of hurts are given separately and have to name the same fighters.
constexpr Row attack(int bout, int attacker, int skill, SmallList<int, 3> targets, Row::Hurts hurts) {
    return {.test = kTest,
            .bout = bout,
            .fightstate = kAttack,
            .fightatk = {attacker},
            .fighthurt = targets,
            .fightskill = {skill},
            .fightskp = {0},
            .fightinfo = hurts};
}

constexpr Row hit(int bout, int attacker, int skill, int target, ScriptedDamage damage) {
    return attack(bout, attacker, skill, {target}, {{target, {damage}}});
}

// The script has one such row for each job class in a bout, and getFight picks the one that
// applies. The target is fixed.
constexpr Row byPlayer(int bout, int jobClass, int skill, SmallList<ScriptedDamage, 2> hits) {
    Row row = attack(bout, kPlayer, skill, {kLady}, {{kLady, hits}});
    row.fightjob = {jobClass};
    return row;
}

// The change goes into statuinfo, not fightinfo. A kHurt row comes out of getFight, a kStatus row
// out of getStatus.
constexpr Row change(int bout, Row::Kind kind, int fighter, ScriptedDamage damage) {
    return {.test = kTest, .bout = bout, .fightstate = kind, .statuinfo = {{fighter, {damage}}}};
}

// Two light hits equal a full one, so job class 1 deals 240 in bout 1 like the others.
constexpr ScriptedDamage kLight{.power = -120}, kFull{.power = -240}, kCritical{.power = -480, .key = "CR"};

// The amounts fit the health in TestFighterConf. With job class 2 the lady loses 240 + 7600 + 480
// + 32000 = 40320 of 56840, so she survives and leaves by escape, while both followers lose more
// than their 18000. A positive power heals: the 2600 for the player makes up for the lady's blow.
constexpr Row kScript[] = {
    line(0, "元始天尊", 1000113, 30093, "<26|00>何方妖孽，竟敢闯上昆仑，打封神榜的主意！"),
    line(0, "黑衣女子", 1000124, 30094, "<26|00>封神榜写得，我便改得。老头儿，凭你和这个小娃娃也想拦我？"),
    line(0, "元始天尊", 1000113, 30095, "<26|00>#selfname，莫要惊慌。护榜不分商周，闻太师，众位道友，还不现身！",
         {kWen, kJiFa, kDaode, kDeng}),
    change(1, kHurt, kPlayer, {.talk = "我也来帮忙", .dt = 2}),
    byPlayer(1, 1, 1001, {kLight, kLight}),
    byPlayer(1, 2, 2201, {kFull}),
    byPlayer(1, 3, 6001, {kFull}),
    byPlayer(1, 4, 4001, {kFull}),
    byPlayer(1, 5, 5201, {kFull}),
    byPlayer(1, 6, 3001, {kFull}),
    byPlayer(1, 7, 70001, {kFull}),
    hit(1, kJiFa, 1003, kFollower, {.power = -9500}),
    hit(1, kDeng, 101, kOtherFollower, {.power = -8800}),
    hit(1, kWen, 1007, kLady, {.power = -7600}),
    attack(1, kLady, 1005, {kYuanshi, kJiFa, kPlayer},
           {{kYuanshi, {{.power = -6000}}}, {kJiFa, {{.power = -7200}}}, {kPlayer, {{.power = -2600}}}}),
    hit(1, kDaode, 1008, kPlayer, {.power = 2600}),

    line(2, "黑衣女子", 1000124, 0, "<26|00>人多又如何？下一把火，便烧了你这玉虚宫！"),
    line(2, "", 0, 0, "<26|00>休想！师尊，我来牵制她，请您出手！"),
    byPlayer(2, 1, 1001, {kLight, kCritical}),
    byPlayer(2, 2, 2201, {kCritical}),
    byPlayer(2, 3, 6001, {kCritical}),
    byPlayer(2, 4, 4001, {kCritical}),
    byPlayer(2, 5, 5201, {kCritical}),
    byPlayer(2, 6, 3001, {kCritical}),
    byPlayer(2, 7, 102, {kCritical}),
    attack(2, kYuanshi, 12202, {kLady, kFollower, kOtherFollower},
           {{kLady, {{.power = -32000, .key = "CR"}}},
            {kFollower, {{.power = -16000, .dead = 1}}},
            {kOtherFollower, {{.power = -16000, .dead = 1}}}}),
    change(2, kHurt, kLady, {.talk = "这笔账，改日再算！", .dt = 2}),
    change(2, kStatus, kLady, {.escape = 1}),
};

// Numbers the rows from 1 by their place, so a row inserted in the script shifts the index of
// those after it.
constexpr auto kRows = [] {
    auto rows = std::to_array(kScript);
    for (int index = 0; Row & row : rows) row.index = ++index;
    return rows;
}();

testFightInfoConf::Rows rowsOf(int test, int bout, const auto& matches) {
    return Table::select(kRows, [&](const Row& row) { return row.test == test && row.bout == bout && matches(row); });
}

}  // namespace

Value ScriptedDamage::toValue() const {
    Value record = Value::table({});
    const std::pair<const char*, int> numbers[] = {
        {"power", power},     {"statusId", statusId}, {"tag", tag}, {"drt", drt},
        {"ar", ar},           {"add", add},           {"m", m},     {"mc", mc},
        {"fenshen", fenshen}, {"status", status},     {"dt", dt},   {"dead", dead},
        {"escape", escape}};
    // Zeros are left out, so a reader must take a missing key as 0. A change with power -16000 and
    // dead 1 yields just these two keys.
    for (const auto& [name, number] : numbers) {
        if (number != 0) record.set(name, number);
    }
    if (!key.empty()) record.set("key", key);
    if (!talk.empty()) record.set("talk", talk);
    return record;
}

namespace testFightInfoConf {

const Row* getInfoByIndex(int index) { return Table::numbered(kRows, index); }

Rows getTalk(int test, int bout) {
    return rowsOf(test, bout, [](const Row& row) { return row.fightstate == kTalk; });
}

// A hurt row is returned for any job class. In bout 1, job class 2 gets seven rows: the opening
// hurt, its own attack and five by the other fighters.
Rows getFight(int test, int bout, int jobClass) {
    return rowsOf(test, bout, [&](const Row& row) {
        // An empty fightjob reads as 0 here and so suits all.
        const int only = row.fightjob.entry(1);
        return row.fightstate == kHurt || (row.fightstate == kAttack && (only <= 0 || only == jobClass));
    });
}

Rows getStatus(int test, int bout) {
    return rowsOf(test, bout, [](const Row& row) { return row.fightstate == kStatus; });
}

}  // namespace testFightInfoConf

}  // namespace vuro
