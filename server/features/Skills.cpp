#include "server/features/Skills.h"

#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/skills/CharacterSkillsConf.h"
#include "config/combat/skills/SkillRaise.h"
#include "config/combat/skills/TblSkillEntryConf.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Goods.h"
#include "server/Server.h"

namespace vuro::server {
namespace {

using enum Attr;

constexpr int kPointsPerLevel = 2;
constexpr int kFactorPerPower = 5;  // so that all skills raised add to the fighting power what they add in a fight

struct RaisedSkills {
    SkillLevels levels;  // an open skill that isn't here has level 1
    SAVED_AS("skills", levels)
};

// What the passive skills raise, each by the per cent that its description names.
constexpr std::pair<Attr, SmallList<int, 6>> kPassives[] = {
    {MHP, {1105, 3103, 4204, 6104, 7205}},
    {MJN, {2002}},
    {GJ, {1201, 3101, 6103}},
    {FS, {1101, 2004, 3102, 7202}},
    {JS, {2001, 7204}},
    {JR, {1103}},
    {LQ, {1202, 2003, 6102, 7203}},
    {MZ, {1203, 6101}},
    {SB, {7201}},
    {ZLV, {1205, 2005, 3205, 6105}},
    {FL, {5104}},
    {FK, {4104}},
    {BS, {3104}},
};

// They raise what level and gear have made; chances rise by the per cents themselves.
void addBonuses(const Role& role, Attributes& bonuses) {
    const Attributes plain = attributesAt(role.level, role.job, bonuses);
    for (const auto& [id, level] : skillsOf(role)) {
        const int factor = TblSkillEntryConfig::getInfo(id).value_or(SkillEntryRow()).fldDegreeFactor;
        bonuses.skillPower += int64_t{factor} * (level - 1) / kFactorPerPower;
        for (const auto& [attr, skills] : kPassives) {
            if (!skills.contains(id)) continue;
            const double percent = Func::parseAddtionValue(SkillsConf::getSkillById(id).desc, level).value_or(0);
            const int64_t whole = attr >= ZLV ? 1000 : attr == SB ? std::max<int64_t>(plain[SB], 100) : plain[attr];
            bonuses[attr] += std::llround(double(whole) * percent / 100);
        }
    }
}

void sendSkills(const Player& player) {
    player.send(S2C_SKILL_LIST, Value::table({{"oid", player.role.oid()},
                                              {"key", skillColumns()},
                                              {"value", skillRows(skillsOf(player.role))}}));
}

Goods priceOf(const SkillRaise& raise) {
    return Goods::coin(g_COINS_MONEY, raise.money) + Goods::coin(g_COINS_SP, raise.points);
}

void raiseOne(Player& player, int id) {
    Role& role = player.role;
    const SkillLevels skills = skillsOf(role);
    if (!skills.contains(id)) return player.notice("你还没有学会这个技能");
    const auto raise = SkillRaise::from(role.job, id, skills.at(id));
    if (!raise) return player.notice("技能已经满级");
    if (role.level < raise->roleLevel) return player.notice(valueToString("需要人物等级达到", raise->roleLevel, "级"));
    if (!pay(player, priceOf(*raise))) return;
    const int level = role.state<RaisedSkills>().levels[id] = skills.at(id) + 1;
    player.send(S2C_SKILL_UPDATE, Value::table({{"oid", role.oid()}, {"id", id}, {"level", level}}));
}

void raiseAll(Player& player) {
    Role& role = player.role;
    SkillLevels skills = skillsOf(role);
    const SkillRaise total =
        SkillRaise::all(role.job, role.level, {role.coinsOf(g_COINS_MONEY), role.coinsOf(g_COINS_SP)}, skills);
    const bool raised = total.points > 0 && pay(player, priceOf(total));
    if (raised) role.state<RaisedSkills>().levels = skills;
    player.send(S2C_SKILL_UPALL, Value::table({{"type", raised ? 1 : 0}}));
}

void onRaise(Player& player, const Value& request) {
    if (const auto id = request["id"].maybeInt()) *id == 0 ? raiseAll(player) : raiseOne(player, *id);
}

// One who starts above level 1 has the points of his levels, and has been taught a level of each skill for every five.
void teachNewcomer(Role& role) {
    role.coins[g_COINS_SP] += kPointsPerLevel * (role.level - 1);
    for (const auto& [id, level] : skillsOf(role)) {
        if (role.level >= 10) role.state<RaisedSkills>().levels[id] = role.level / 5;
    }
}

}  // namespace

SkillLevels skillsOf(const Role& role) {
    SkillLevels skills;
    const CharacterSkillsRow* tree = CharacterSkillsConf::getInfoByJob(role.job);
    const SkillLevels& raised = role.state<RaisedSkills>().levels;
    for (int type = 1; tree && type <= tree->kTypes; ++type) {
        for (int id : tree->skillList(type)) {
            if (role.level >= tree->openLevelOf(id)) skills[id] = raised.contains(id) ? raised.at(id) : 1;
        }
    }
    return skills;
}

Value skillColumns() { return Value::table({{"id", 0}, {"level", 1}}); }

Value skillRows(const SkillLevels& skills) {
    return listOf(skills, [](const auto& skill) { return Value::list({skill.first, skill.second}); });
}

void registerSkills(Server& server) {
    server.onScript("c2s_skill_up", onRaise);
    server.publish(sendSkills);
    server.roleCreated.connect(teachNewcomer);
    server.addingBonuses.connect(addBonuses);
    server.levelRose.connect([](Player& player, int before) {
        player.role.coins[g_COINS_SP] += kPointsPerLevel * (player.role.level - before);
    });
}

}  // namespace vuro::server
