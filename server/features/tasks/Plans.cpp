#include "server/features/tasks/Plans.h"

#include "config/Table.h"
#include "config/guide/GuideFightConf.h"
#include "config/items/ItemsConf.h"
#include "config/tasks/TaskNpcConf.h"
#include "config/tasks/TaskTempConf.h"
#include "server/Collections.h"
#include "server/features/battle/Parties.h"
#include "server/features/battle/rules/SkillRules.h"

namespace vuro::server::tasks {

namespace {

using enum Goal;
using namespace TaskTempConf;

constexpr int kBoar = 10001, kWolf = 10002, kSnake = 10003, kBandit = 10004, kLackey = 10005, kArcher = 10007;
constexpr int kLantern = 10008, kTree = 10009, kUmbrella = 10010, kGhost = 10012, kFox = 10013, kWater = 10014;
constexpr int kAssassin = 10016;
constexpr int kSoldierBody = 1000121;
constexpr int kPotion = 301, kBanner = 5058;
constexpr int kTown = 1001, kOldGearLevel = 30;
constexpr int kCompanionLifePercent = 60, kCompanionAttackPercent = 250, kLevelsPerCompanionSkill = 2;
constexpr int kFoeLevelPercent = 90, kFinaleLevelPercent = 105, kPercentPerHelper = 7;

// The story's harder fights: attack and the leader's life in per cent of what such foes have, and what his frail
// companion can do. Whoever strikes that one first wins nearly always; who just lets it come loses the end of a chapter
// now and then.
struct HardFight {
    int taskId, attack, leaderLife, companionSkill;
    std::string_view companionDoes, warCry;
    bool endsChapter = true;
};
constexpr HardFight kHardFights[] = {
    {17112, 200, 325, 6004, "放箭的", "躲得过刀，躲得过箭雨吗？"},
    {17425, 240, 300, 1000, "使双剑的", "两把剑，看你往哪儿躲！", false},
    {17508, 230, 600, 1001, "吐毒的", "嘶——！"},
    {17618, 220, 250, 1005, "放火的", "烧！别让他们出了这条街！", false},
    {17634, 190, 250, 6004, "放箭的", "放箭！一个也别放过！", false},
    {17724, 300, 300, 1001, "使毒的", "这毒，见血封喉。", false},
    {17725, 215, 250, 4005, "疗伤的", "谁受了伤？有我在，死不了！"},
    {17821, 200, 350, 2203, "掀浪的", "浪来——把他们卷回去！", false},
    {17833, 180, 300, 30171, "放毒风的", "毒风一起，谁也别想站着！"},
    {17914, 290, 250, 2202, "引雷的", "雷公，借我一道雷！", false},
    {17920, 160, 275, 2204, "裂地的", "扎根——裂土——！"},
    {18008, 300, 250, 80405, "放狐火的", "一把狐火，够你们受的！", false},
    {18012, 190, 250, 5005, "招魂的", "醒来……都醒来……", false},
    {18028, 270, 225, 80405, "喷火的", "娘娘赐的火，好好尝尝！"},
    {18107, 320, 250, 6004, "放箭的", "放箭！", false},
    {18122, 225, 300, 6004, "放箭的", "弓上弦，箭如雨！"},
};
static_assert(Table::isSorted(kHardFights, &HardFight::taskId));

constexpr Plan kStory[] = {
    {20130, Talk, 1},
    {2001, Lesson, 2},
    {2002, Talk, 2},
    {2003, Talk, 2},
    {2004, Talk, 3},
    {2005, WearWeapon, 4},
    {2006, Talk, 5},
    {2008, Fight, 6, {kWolf, kBoar}},
    {2009, ChoosePet, 7},
    {2011, FieldPet, 8},
    {16010, Fight, 9, {kLantern, kLantern}},
    {.id = 17509, .level = 10, .skillPoints = 5},
    {.id = 2019, .goal = RaiseSkill, .level = 11, .amount = 2},
    {17508, Challenge, 12, {kLantern, kSnake}},
    {20101, Talk, 13},
    {20104, Fight, 14, {kBandit, kBandit}},
    {20107, Fight, 15, {kBandit, kBandit}},
    {17407, Talk, 16},
    {20119, Talk, 17},
    {20124, Talk, 18},
    {17423, Fight, 19, {kBandit, kBandit, kBandit}},
    {17425, Fight, 20, {kAssassin, kAssassin}},
    {20127, Talk, 21},
    {20128, Talk, 22},
    {17031, Talk, 23},
    {17033, Talk, 24},
    {.id = kMountainTrial, .goal = Errands, .level = 25, .amount = 6},
    {17111, Talk, 25},
    {17112, Fight, 26, {kAssassin, kAssassin}},
    {17118, Talk, 27},
    {.id = 17604, .goal = Patrol, .level = 28, .amount = 3, .place = {1005, {112, 142}}},
    {17613, Talk, 29},
    {17618, Fight, 30, {kBandit, kBandit, kBandit}},
    {17621, Talk, 31},
    {17632, Talk, 32},
    {17634, Fight, 33, {kBandit, kBandit, kBandit}},
    {.id = 17636, .level = 34, .skillPoints = 10},
    {.id = 20075, .goal = RaiseSkill, .level = 35, .amount = 4},
    {17711, Talk, 36},
    {17718, Talk, 37},
    {17724, Fight, 38, {kAssassin, kAssassin}},
    {17725, Fight, 39, {kBandit, kBandit, kBandit}},
    {17726, Talk, 39},
    {.id = 17800, .goal = OwnItem, .level = 40, .itemId = kPotion},
    {17801, Talk, 40},
    {17821, Fight, 41, {kBandit, kWater}},
    {17825, Talk, 42},
    {17833, Fight, 43, {kFox, kTree}},
    {17834, Talk, 43},
    {17899, Talk, 44},
    {17900, Talk, 45},
    {17914, Fight, 46, {kUmbrella, kLantern, kSnake}},
    {17920, Fight, 47, {kTree, kTree}},
    {17930, Talk, 48},
    {18000, Talk, 49},
    {20061, Talk, 50},
    {18008, Fight, 51, {kFox, kFox, kFox}},
    {18012, Fight, 52, {kGhost, kGhost, kGhost}},
    {18022, Report, 53},
    {18028, Fight, 54, {kAssassin, kFox, kSnake}},
    {18049, Talk, 55},
    {18100, Talk, 56},
    {18107, Fight, 57, {kBandit, kBandit, kArcher}},
    {18111, Talk, 58},
    {18122, Fight, 59, {kBandit, kBandit, kArcher}},
    {18126, Talk, 60},
};

constexpr Plan errandFight(int id, int foe) {
    return {.id = id, .goal = Fight, .foes = {foe, foe}, .templateId = kFight, .npcId = TaskNpcConf::idFor(id)};
}

// As many as are well paid a day; the main story's trial has the first six.
constexpr Plan kMountain[] = {
    {.id = 30001, .templateId = kFindPerson, .npcId = 140009},
    {.id = 30002, .goal = Fight, .foes = {kBandit, kLackey}, .templateId = kFight, .npcId = TaskNpcConf::idFor(30002)},
    {.id = 30003, .goal = OwnItem, .itemId = kPotion, .templateId = kFetch},
    {.id = 30004, .goal = UseItem, .itemId = kBanner, .templateId = kUseItem, .place = {kTown, {96, 34}}},
    {.id = 30005, .goal = Pray, .templateId = kPray, .npcId = 140008},
    {.id = 30006, .goal = Patrol, .amount = 5, .templateId = kPatrol, .place = {kTown, {131, 90}}},
    {.id = 30041, .templateId = kFindPerson, .npcId = 200660},
    {.id = 30042, .templateId = kFindPerson, .npcId = 140003},
    errandFight(30043, kAssassin),
    {.id = 30044, .templateId = kFindPerson, .npcId = 140603},
    {.id = 30045, .goal = UseItem, .itemId = kGuildEdict, .templateId = kReadOut, .place = {kTown, {126, 144}}},
    {.id = 30046, .templateId = kFindPerson, .npcId = 140004},
    {.id = 30047, .goal = UseItem, .itemId = kBanner, .templateId = kLayFormation, .place = {kTown, {131, 56}}},
    errandFight(30048, kLantern),
    {.id = 30049, .templateId = kFindPerson, .npcId = 140007},
    {.id = 30050, .goal = Patrol, .amount = 5, .templateId = kPatrol, .place = {kTown, {96, 44}}},
    {.id = 30051, .templateId = kFindPerson, .npcId = 140012},
    {.id = 30052, .goal = OwnItem, .itemId = kPotion, .templateId = kFetch},
    errandFight(30053, kFox),
    {.id = 30054, .goal = Pray, .templateId = kPray, .npcId = 140008},
};

// The table's other army errands need the market and the pet shop, which this server doesn't run.
constexpr Plan kArmy[] = {
    {.id = 30013, .goal = OwnKind, .itemId = kFormationBook, .templateId = kFindKind},
    {.id = 30014, .goal = OwnKind, .itemId = g_EQUIP_CAP, .templateId = kFindPart},
    {.id = 30015, .goal = OwnKind, .itemId = kOldGearLevel, .templateId = kFindLevel},
    {.id = 30016, .goal = UseItem, .itemId = kBanner, .templateId = kLayFormation, .place = {kTown, {131, 56}}},
    {.id = 30017, .goal = UseItem, .itemId = kGuildEdict, .templateId = kReadOut, .place = {kTown, {126, 144}}},
};

constexpr Plan kSide[] = {{.id = kArmyDuty, .goal = Errands, .amount = std::size(kArmy)},
                          {.id = kFirstSchoolChallenge, .goal = Elsewhere},
                          {.id = kFirstSchoolChallenge + 1, .goal = Elsewhere},
                          {.id = kFirstSchoolChallenge + 2, .goal = Elsewhere}};

void makeCompanion(battle::Fighter& foe, const HardFight& fight, int level) {
    foe.name = valueToString(fight.companionDoes, foe.name);
    foe.warCry = fight.warCry;
    foe.talkGroup = 0;
    foe.skills = {foe.normalAttack(), {fight.companionSkill, 1 + level / kLevelsPerCompanionSkill}};
    const bool heals = battle::ruleOf(fight.companionSkill).helps();
    strengthen(foe, heals ? 100 : kCompanionAttackPercent, kCompanionLifePercent);
}

}  // namespace

const Plan* planOf(int taskId) {
    for (const auto plans : std::initializer_list<std::span<const Plan>>{kStory, kMountain, kArmy, kSide}) {
        if (const Plan* plan = findEntry(plans, taskId, &Plan::id)) return plan;
    }
    return nullptr;
}

bool isWanted(const Plan& plan, const ItemRecord& item) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    if (!row || plan.goal != OwnKind) return item.id == plan.itemId;
    if (plan.templateId == kFindKind) return row->type == plan.itemId;
    return row->type == g_ITEM_TYPE_ZHUANG_BEI &&
           (plan.templateId == kFindPart ? row->subType : row->level) == plan.itemId;
}

std::span<const Plan> storyPlans() { return kStory; }

std::span<const Plan> errandsOfClass(int taskClass) {
    if (taskClass == kArmyTaskClass) return kArmy;
    return kMountain;
}

bool endsChapter(const Plan& plan) {
    const HardFight* fight = Table::find(kHardFights, plan.id, &HardFight::taskId);
    return fight && fight->endsChapter;
}

// Those of the leader's kind look like him. Whoever brings star generals or friends finds the foes warned: they are
// stronger and their leader lasts longer; they are more, too, except in the story's plain fights.
std::vector<battle::Fighter> foesOf(const Plan& plan, const std::vector<battle::Fighter>& party) {
    const auto helps = [](const battle::Fighter& one) {
        return one.kind == battle::Kind::General || one.kind == battle::Kind::Role;
    };
    const auto helpers = static_cast<int>(std::ranges::count_if(party, helps)) - 1;
    const HardFight* hard = Table::find(kHardFights, plan.id, &HardFight::taskId);
    const bool isFinale = endsChapter(plan);
    const int percent = (isFinale ? kFinaleLevelPercent : kFoeLevelPercent) + kPercentPerHelper * helpers;
    const int level = std::max(1, (plan.isStory() ? plan.level : party.front().level) * percent / 100);
    const NpcRow& npc = *NpcInfoConf::getDataById(plan.goalNpc());

    std::vector<int> ids(plan.foes.begin(), plan.foes.end());
    const bool isPlain = plan.isStory() && !isFinale;
    if (!isPlain) ids.insert(ids.end(), (helpers + 1) / 2, ids.back());
    std::vector<battle::Fighter> foes;
    for (const int id : ids) {
        battle::Fighter& foe = foes.emplace_back(monster(id, level));
        foe.petId = 0;
        if (id == kArcher) disguise(foe, "守军", kSoldierBody);  // they serve generals, not bandits
        if (id == plan.foes[0]) disguise(foe, foes.size() == 1 ? npc.npcName : "帮凶", npc.npcShape);
    }
    if (hard) {
        makeCompanion(foes.back(), *hard, plan.level);
        for (const GuideFightRow* hint : GuideFightConf::getFightInfo(plan.id)) foes.back().loc = hint->metarget;
    }
    const int life = party.size() == 1 ? 100 : hard ? hard->leaderLife : isPlain && helpers > 0 ? 200 : 300;
    strengthen(foes.front(), 100, life);
    for (battle::Fighter& foe : foes) strengthen(foe, hard ? hard->attack : 100);
    return foes;
}

}  // namespace vuro::server::tasks
