#include "server/features/battle/Parties.h"

#include <algorithm>
#include <stdexcept>

#include "config/SmallList.h"
#include "config/Table.h"
#include "config/combat/JobConf.h"
#include "config/combat/MonsterEntryConf.h"
#include "config/combat/PetsConf.h"
#include "core/constants/Baby.h"
#include "server/Server.h"
#include "server/features/Generals.h"
#include "server/features/Mail.h"
#include "server/features/Pets.h"
#include "server/features/baby/Baby.h"
#include "server/features/battle/rules/SkillRules.h"
#include "server/features/items/Gear.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

using namespace battle;
using enum Attr;

constexpr int kBossScale = 120, kBossSpoils = 4;
constexpr int kArchers = 3, kSummoners = 7;  // job classes
constexpr int kLevelsPerSkillLevel = 5;

// What a monster has beyond its row.
struct Habits {
    int id;
    SmallList<int, 4> skills;
    std::string_view warCry;
    int trueBody = 0;
    bool hidesLife = false;
    int talkGroup = 0;  // in place of the cry
};

constexpr Habits kHabits[] = {
    {2001, {910}, "嗷——过年了！"},
    {10002, {80054}},
    {10003, {80039}},
    {.id = 10004, .talkGroup = 556},
    {.id = 10006, .skills = {910, 80023}, .talkGroup = 553},
    {.id = 10008, .talkGroup = 580},
    {10009, {1010}},
    {10010, {911}},
    {10011, {80256, 80007}, "吼——！"},
    {.id = 10012, .skills = {102, 80220}, .hidesLife = true},
    {10013, {7103}},
    {10014, {2101, 80065, 80026}},
    {.id = 10015, .skills = {80260}, .talkGroup = 555},
    {10016, {80040, 80039}},
    {.id = 10017, .skills = {2203, 912}, .talkGroup = 554},
    {.id = 10018, .skills = {80259, 1102, 80258}, .talkGroup = 579},
    {10019, {2202, 910}, "谁敢挡我化龙！"},
    {10020, {910, 912, 80237}, "黄泉路上，正缺几个作伴的。", 1000209},
};
static_assert(Table::isSorted(kHabits));

Attributes attributesOf(const MonsterRow& row, int level) {
    const Attributes own = attributesAt(row.level, 0);
    Attributes all = attributesAt(level, 0);
    const auto grow = [&](Attr attr, int64_t given) { all[attr] = given * all[attr] / own[attr]; };
    grow(MHP, row.hp);
    grow(GJ, row.attack);
    grow(FS, row.defence);
    grow(JS, row.spellAttack);
    grow(JR, row.spellDefence);
    // The higher the level, the more star generals and gear it meets.
    const int grown = std::clamp(level - 10, 0, 40);
    all[MHP] = all[MHP] * (80 + 3 * grown) / 80;
    for (const Attr attack : {GJ, JS}) all[attack] = all[attack] * (80 + grown) / 80;
    all[HP] = all[MHP];
    all[LQ] = all[LQ] * 4 / 5;
    return all;
}

// The pets from 200 on are the creatures of the wilds.
std::vector<Skill> skillsFrom(const SkillLevels& levels) {
    std::vector<Skill> skills;
    for (const auto& [id, level] : levels) skills.push_back({id, level});
    return skills;
}

void addPassiveBonuses(Fighter& fighter) {
    const Attributes plain = fighter.attributes;
    for (const Skill& skill : fighter.skills) addPassiveBonus(skill, plain, fighter.attributes);
    fighter.attributes[HP] = fighter.maxLife();
}

Fighter petFighter(const Role& role, const Pet& pet) {
    const PetRow* row = PetsConf::getPetsDataByPetId(pet.id);
    return {.kind = Kind::Pet,
            .name = std::string(pet.name()),
            .level = pet.level,
            .body = pet.body(),
            .attributes = server::attributesOf(role, pet),
            .skills = skillsFrom(pet.skills()),
            .job = row ? row->petType : 0,
            .owner = role.charid,
            .oid = pet.oid,
            .state = &pet == fightingPetOf(role) ? State::Standing : State::Benched};
}

// It waits to be called. Hunger lowers its level.
Fighter babyFighter(const Role& role, const Baby& baby) {
    constexpr int kLevelLead = 9;
    std::vector<Skill> skills = skillsFrom(baby.otherSkills);
    for (const auto& [id, level] : baby.combatSkills) skills.push_back({id, level});
    return {.kind = Kind::Baby,
            .name = baby.name,
            .level = std::max(baby.satiety * (role.level + kLevelLead) / 100, 1),
            .body = baby.sex,
            .attributes = server::attributesOf(role, baby),
            .skills = skills,
            .owner = role.charid,
            .state = State::Benched};
}

Fighter generalFighter(const Role& role, const General& general) {
    Fighter fighter{.kind = Kind::General,
                    .name = std::string(general.row->name),
                    .level = general.level,
                    .body = general.row->shape,
                    .attributes = general.attributes(),
                    .skills = skillsFrom(general.skills()),
                    .job = general.row->job,
                    .owner = role.charid,
                    .oid = general.oid};
    addPassiveBonuses(fighter);
    return fighter;
}

// A summoner casts by his fan, which gives attack. As spirit that is worth what the other casters' weapons give.
int64_t spiritOfFan(const Role& role) {
    constexpr int kPercent = 85;
    if (jobClassOf(role.job) != kSummoners) return 0;
    const auto isWeapon = [](const ItemRecord& item) {
        return item.pos == g_ITEM_POSITION_WILD && item.grid - 1 == g_EQUIP_WEAPON;
    };
    return bonusesOf(role.state<Belongings>().where(isWeapon))[GJ] * kPercent / 100;
}

Fighter roleFighter(Server& server, const Role& role) {
    Attributes attributes = server::attributesOf(server, role);
    attributes[JS] += spiritOfFan(role);
    SkillLevels skills = skillsOf(role);
    skills[jobClassOf(role.job) == kArchers ? kRangedAttack : kMeleeAttack] = 1;
    return {.kind = Kind::Role,
            .name = role.name,
            .level = role.level,
            .body = role.job,
            .attributes = attributes,
            .skills = skillsFrom(skills),
            .job = jobClassOf(role.job),
            .looks = looksOf(server, role).record(),
            .owner = role.charid,
            .petRoom = roomForPets(role)};
}

}  // namespace

Fighter monster(int monsterId, int level) {
    const MonsterRow* row = MonsterEntryConf::getDataById(monsterId);
    if (!row) throw std::invalid_argument(valueToString("there is no monster ", monsterId));
    if (level <= 0) level = row->level;
    Fighter fighter{.name = std::string(row->name),
                    .level = level,
                    .body = row->shape,
                    .attributes = attributesOf(*row, level),
                    .scale = row->boss ? kBossScale : 100,
                    .monsterId = monsterId,
                    .boss = row->boss != 0,
                    .petId = MonsterEntryConf::petWhenCaught(*row)};
    const auto learn = [&](int id) {
        if (id && !fighter.skill(id)) fighter.skills.push_back({id, 1 + level / kLevelsPerSkillLevel});
    };
    for (const int id : {row->skill, row->angrySkill, row->wuSkill}) learn(id);
    if (const Habits* habits = Table::find(kHabits, monsterId)) {
        for (const int id : habits->skills) learn(id);
        fighter.warCry = habits->warCry;
        fighter.hidesLife = habits->hidesLife;
        fighter.talkGroup = habits->talkGroup;
        fighter.trueBody = habits->trueBody;
    }
    addPassiveBonuses(fighter);
    return fighter;
}

void disguise(Fighter& foe, std::string_view name, int body) {
    foe.name = name;
    foe.body = body;
    foe.warCry = {};
    foe.talkGroup = foe.trueBody = foe.petId = 0;
}

void strengthen(Fighter& foe, int attackPercent, int lifePercent) {
    for (const Attr attack : {GJ, JS}) foe.attributes[attack] = foe.attributes[attack] * attackPercent / 100;
    foe.attributes[HP] = foe.attributes[MHP] = foe.attributes[MHP] * lifePercent / 100;
}

Goods spoilsOf(const std::vector<Fighter>& monsters) {
    Goods spoils;
    for (const Fighter& one : monsters) {
        const int times = one.boss ? kBossSpoils : 1;
        spoils.exp += times * (60 + 12 * one.level + one.level * one.level);
        spoils.coins[g_COINS_MONEY] += times * (200 + 50 * one.level);
    }
    return spoils;
}

Goods dwindled(Goods reward, int foughtToday, int wellPaid) {
    constexpr int kShare = 10;
    if (foughtToday < wellPaid) return reward;
    reward.exp /= kShare;
    for (auto& [kind, amount] : reward.coins) amount /= kShare;
    return reward;
}

std::vector<Fighter> partyOf(Server& server, const Role& role) {
    std::vector<Fighter> party{roleFighter(server, role)};
    for (const Pet& pet : petsOf(role)) party.push_back(petFighter(role, pet));
    if (const Baby* baby = babyOf(role); baby && baby->fights) party.push_back(babyFighter(role, *baby));
    for (const General& general : fightingGeneralsOf(role)) party.push_back(generalFighter(role, general));
    return party;
}

std::vector<Fighter> partyOf(const Player& player) {
    std::vector<Fighter> party = partyOf(player.server, player.role);
    const std::vector<Player*> followers = followersOf(player);
    if (followers.empty()) return party;

    // The leader's star generals keep the seats that the team leaves free.
    const auto isGeneral = [](const Fighter& one) { return one.kind == Kind::General; };
    const auto freeSeats = static_cast<int>(Team::kSeats - 1 - followers.size());
    while (std::ranges::count_if(party, isGeneral) > freeSeats) party.pop_back();
    for (const Player* follower : followers)
        std::ranges::remove_copy_if(partyOf(player.server, follower->role), std::back_inserter(party), isGeneral);
    return party;
}

std::vector<Player*> bandOf(Player& player) {
    std::vector<Player*> band = followersOf(player);
    band.insert(band.begin(), &player);
    return band;
}

std::vector<Fighter> partyOf(Server& server, const Role& role, const Pet* pet, const std::vector<General>& generals) {
    std::vector<Fighter> party{roleFighter(server, role)};
    if (pet) party.emplace_back(petFighter(role, *pet)).state = State::Standing;
    for (const General& general : generals) party.push_back(generalFighter(role, general));
    return party;
}

Goods awardSpoils(Player& player, const std::deque<Fighter>& fighters, const Goods& prize, bool tells) {
    const Goods reward = deliver(player.server, player.role, {"战利品", "背包已满，战斗中赢得的物品随信附上。", prize});
    if (tells && reward.exp > 0) player.notice(valueToString("获得", reward.exp, "经验"));
    if (tells && reward.coins.contains(g_COINS_MONEY))
        player.notice(valueToString("获得", reward.coins.at(g_COINS_MONEY), "银两"));
    const int64_t charid = player.role.charid;
    for (const Fighter& one : fighters) {
        if (one.caughtBy == charid) grantPet(player, one.petId, one.level);
        if (one.owner == charid && one.kind == Kind::Pet && one.hasEntered && prize.exp > 0)
            grantPetExp(player, one.oid, prize.exp);
    }
    return reward;
}

void sendLineUp(const Player& player, const std::deque<Fighter>& fighters) {
    Value oids = Value::list();
    for (const Fighter& one : fighters) {
        if (one.owner != player.role.charid || one.kind == Kind::Role || !one.hasEntered) continue;
        oids.append(one.kind == Kind::Baby ? g_BABY_IN_LINEUP : one.oid);
    }
    player.script("s2c_get_team_lineup", Value::table({{"lineup", oids}}));
}

}  // namespace vuro::server
