// Cultivation and life skills. What a role has learnt stays when it leaves the guild.
#include "config/guild/FactionSkillEntryConf.h"
#include "config/guild/GuildRules.h"
#include "config/guild/LifeSkillConf.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

using namespace GuildRules;

constexpr int kCultivationExp = 30, kLifeExp = 10;  // of one learn
constexpr int kWithSilver = 0, kWithItem = 1;

// In the order of the cultivation table.
constexpr Attr kRaised[] = {Attr::WLA, Attr::WLS, Attr::FSA, Attr::FSS, Attr::FL, Attr::FK, Attr::ZLXG};

struct Progress {
    // exp counts within the present level only; a rise takes off what that level cost.
    int level = 0, exp = 0;
    SAVED_FIELDS(level, exp)
};

struct GuildTraining {
    std::map<int, Progress> cultivation, life;
    SAVED_AS("guildTraining", cultivation, life)
};

struct Course {
    int reachable = 0, expPerLearn = 0;
    Goods price;  // of one learn, besides the contribution
    std::function<int(int level)> expToLeave;
};

// As often as wanted, while the level is within reach and the player can pay. False when not once.
bool learn(Player& player, Progress& progress, const Course& course, int wanted) {
    if (wanted != 1 && wanted != 10) return false;
    // No return is needed: the loop below doesn't run then, and the answer is false.
    if (progress.level >= course.reachable) player.notice("已达到当前可学的最高等级");
    int done = 0;
    for (; done < wanted && progress.level < course.reachable; ++done) {
        // Contribution is spent in one sum after the loop, so the lessons already taken in this
        // call count here too: the third needs 3 * kContributionPerLearn.
        if (contributionOf(player) < (done + 1) * kContributionPerLearn) {
            player.notice("帮贡不足");
            break;
        }
        // The price, unlike the contribution, is taken lesson by lesson. Stopping here keeps the
        // lessons already paid for.
        if (!pay(player, course.price)) break;
        progress.exp += course.expPerLearn;
        // level++ hands the old level to expToLeave. The surplus carries over: with 20 of 40, a
        // lesson of 30 makes 50, so the level rises and 10 are left. One lesson raises one level
        // at most.
        if (progress.exp >= course.expToLeave(progress.level)) progress.exp -= course.expToLeave(progress.level++);
    }
    return done > 0 && spendContribution(player, done * kContributionPerLearn);
}

Value recordOf(int id, const Progress& progress) {
    return Value::table({{"id", id}, {"lvl", progress.level}, {"exp", progress.exp}});
}

Value cultivationRecord(const FactionSkillEntryConf::Skill& skill, const Progress& progress) {
    // The same entry, level + 1, as expToLeave in onCultivate. Change both together, or the client
    // shows a bound that the server doesn't use.
    return recordOf(skill.id, progress).set("upExp", skill.expList.entry(progress.level + 1, 0));
}

void sendCultivation(Player& player) {
    Value records = Value::table();
    auto& learnt = player.role.state<GuildTraining>().cultivation;
    for (const auto& skill : FactionSkillEntryConf::getData())
        records.set(valueToString(skill.id), cultivationRecord(skill, learnt[skill.id]));
    player.script("s2c_getFactionSkList", records);
}

void onCultivate(Player& player, Guild& guild, const Value& request) {
    const auto* skill = FactionSkillEntryConf::getInfo(request["id"].toInt());
    // The default of -1 is refused below, where 0 would mean silver.
    const int way = request["type"].toInt(-1);
    // Both are checked before the lookup, so that a bad request leaves no record in the saved map.
    if (!skill || (way != kWithSilver && way != kWithItem)) return;
    Progress& progress = player.role.state<GuildTraining>().cultivation[skill->id];
    const Course course{
        FactionSkillEntryConf::getMaxLevelById(skill->id, player.role.level, guild.level), kCultivationExp,
        way == kWithSilver ? Goods::coin(g_COINS_MONEY, kSilverPerLearn) : Goods::item(kCultivationItem),
        [skill](int level) { return skill->expList.entry(level + 1, 0); }};
    if (!learn(player, progress, course, request["cnt"].toInt())) return;
    player.script("s2c_updateFactionSk", cultivationRecord(*skill, progress));
}

void onLifeSkills(Player& player, const Value&) {
    Value records = Value::table();
    auto& learnt = player.role.state<GuildTraining>().life;
    for (const auto& row : LifeSkillConf::data()) {
        // The table has rows by skill and level; taking those of level 0 lists each skill once.
        if (row.level == 0) records.set(valueToString(row.id), recordOf(row.id, learnt[row.id]));
    }
    player.script("s2c_fct_lvsk_list", records);
}

void onLearnLifeSkill(Player& player, Guild&, const Value& request) {
    const int id = request["id"].toInt();
    if (!LifeSkillConf::getInfoKey(id, 0)) return;
    Progress& progress = player.role.state<GuildTraining>().life[id];
    // The price is empty, so a lesson costs contribution only. The table needs a row for every
    // level below the reachable one, since expToLeave reads maxExp from it.
    const Course course{reachableLifeSkillLevel(player.role.level), kLifeExp, {}, [id](int level) {
                            return LifeSkillConf::getInfoKey(id, level)->maxExp;
                        }};
    if (learn(player, progress, course, request["cnt"].toInt()))
        player.script("s2c_fct_lvsk_update", recordOf(id, progress));
}

void addCultivation(const Role& role, Attributes& bonuses) {
    constexpr int kThousandthsPerPercent = 10;
    const auto& learnt = role.state<GuildTraining>().cultivation;
    // kRaised and the table go by the same index, so they must keep one order, and the table needs
    // at least as many rows. Level 3 adds 3 * kPercentPerLevel per cent, written as 30 *
    // kPercentPerLevel thousandths.
    for (size_t i = 0; i < std::size(kRaised); ++i) {
        const int level = valueAt(learnt, FactionSkillEntryConf::getData()[i].id).level;
        bonuses[kRaised[i]] += level * kPercentPerLevel * kThousandthsPerPercent;
    }
}

}  // namespace

int lifeSkillOf(const Role& role, int id) { return valueAt(role.state<GuildTraining>().life, id).level; }

void registerGuildSkills(Server& server) {
    onGuildScript(server, "c2s_factionSkLearn", onCultivate);
    // Not through onGuildScript: a player without a guild may see the list too, though only
    // members can learn.
    server.onScript("c2s_fct_lvsk_list", onLifeSkills);
    onGuildScript(server, "c2s_fct_lvsk_learn", onLearnLifeSkill);
    server.addingBonuses.connect(addCultivation);
    server.publish(sendCultivation, "c2s_getFactionSkList");
}

}  // namespace vuro::server
