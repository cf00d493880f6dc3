#include "server/features/tasks/Records.h"

#include "config/combat/ExpConf.h"
#include "config/guild/GuildRules.h"
#include "config/tasks/TaskNpcConf.h"
#include "config/tasks/TaskTempConf.h"
#include "server/Collections.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Errands.h"
#include "server/features/tasks/Tasks.h"
#include "server/features/world/Inhabitants.h"

namespace vuro::server::tasks {

namespace {

// Of a level, one part in so many.
constexpr int kLeastStoryShare = 5;  // for a role that is ahead of the story
constexpr int kErrandShare = 10;
constexpr int kSmallShare = 20;  // for an errand under another task
constexpr int kTired = 10;       // after the day's well-paid errands the others pay one part in so many

constexpr int kPatrolSpan = 12;      // cells between a patrol's starting points
constexpr int kBesidePatroller = 8;  // cells, as he may have walked on a little
constexpr int kFacesViewer = 2;

int64_t expUpTo(const Role& role, int level) {
    int64_t exp = -role.exp;
    for (int step = role.level; step < level; ++step) exp += expConf::barOf(step);
    return std::max<int64_t>(exp, 0);
}

// These have no end.
bool isMountainErrand(const Role& role, const Plan& plan) {
    return plan.row().taskClass == kMountainTaskClass && !holdsTask(role, kMountainTrial);
}

int64_t expOf(const Role& role, const Plan& plan) {
    const int64_t bar = expConf::barOf(role.level);
    if (plan.isStory()) return std::max({int64_t{plan.row().exp}, expUpTo(role, plan.level), bar / kLeastStoryShare});
    return bar / (isMountainErrand(role, plan) ? kErrandShare : kSmallShare);
}

Value rewardRecord(const Goods& reward) {
    const Value items = listOf(reward.items, [](const ItemAmount& item) { return Value::list({item.id, item.count}); });
    return Value::table({{"exp", reward.exp}, {"money", valueAt(reward.coins, g_COINS_MONEY)}, {"item", items}});
}

Value templateBlock(const Plan& plan) {
    Value block = Value::table({{"1", plan.templateId}, {"6", plan.npcId}, {"7", plan.row().lastNpcId}});
    const bool itemComesSecond =
        plan.templateId == TaskTempConf::kLayFormation || plan.templateId == TaskTempConf::kReadOut;
    block.set(itemComesSecond ? "3" : "2", plan.npcId ? plan.npcId : plan.itemId);
    if (plan.goal == Goal::OwnItem) block.set("5", 1);
    if (plan.goal == Goal::OwnKind) block.set("3", 0);  // of any quality
    if (plan.place.mapId != 0) block.set("8", Value::list({plan.place.mapId, plan.place.cell.x, plan.place.cell.y}));
    return block;
}

Value patrolBlock(const Place& place) {
    Value points = Value::list();
    for (const int aside : {0, kPatrolSpan}) {
        const Cell cell = freePlaceNear({place.mapId, {place.cell.x + aside, place.cell.y}}).cell;
        points.append(Value::list({cell.x, cell.y}));
    }
    return Value::table({{"id", place.mapId}, {"pt", points}, {"flag", 0}});
}

const NpcRow* ownNpcOf(const Plan& plan) {
    const int npcId = std::max(plan.goalNpc(), plan.row().lastNpcId);
    return npcId >= TaskNpcConf::kFirstId ? NpcInfoConf::getDataById(npcId) : nullptr;
}

Value npcRecord(const NpcRow& npc) {
    return Value::table({{"1", npc.npcId},
                         {"2", npc.mapId},
                         {"3", npc.npcShape},
                         {"4", npc.mapX},
                         {"5", npc.mapY},
                         {"6", npc.npcName},
                         {"7", kFacesViewer}});
}

Value bystandersOf(const Plan& plan, const Place& player) {
    Value records = Value::list();
    int id = TaskNpcConf::idFor(plan.id);
    while (const NpcRow* found = NpcInfoConf::getDataById(id += TaskNpcConf::kNextBeside)) {
        NpcRow npc = *found;
        if (plan.goal == Goal::Patrol && player.mapId == npc.mapId) {  // he comes to who has patrolled for him
            const Cell cell = freePlaceNear({npc.mapId, {player.cell.x + kBesidePatroller, player.cell.y}}).cell;
            npc.mapX = cell.x, npc.mapY = cell.y;
        }
        records.append(npcRecord(npc));
    }
    return records;
}

// The NPCs on the player's map whose marks the client shows.
struct Marks {
    std::map<int64_t, std::map<int, std::string_view>> byRole;
};

}  // namespace

int errandsToday(const Role& role) {
    const Ledger& ledger = role.state<Ledger>();
    return ledger.day == today() ? ledger.errandsToday : 0;
}

Goods rewardOf(const Role& role, const Plan& plan) {
    Goods reward = Goods::coin(g_COINS_MONEY, plan.row().money);
    if (plan.skillPoints > 0) reward.coins[g_COINS_SP] = plan.skillPoints;
    reward.exp = expOf(role, plan);
    if (isMountainErrand(role, plan)) {
        reward.coins[g_COINS_MONEY] = valueAt(rewardForRuns(role, kTownErrands, 1).coins, g_COINS_MONEY);
        if (errandsToday(role) >= kWellPaidErrands) reward.exp /= kTired, reward.coins[g_COINS_MONEY] /= kTired;
    }
    reward.exp = expTaken(role, reward.exp);
    return reward + Goods::listed(plan.row().itemsFor((role.job + 1) / 2));
}

void sendTask(const Player& player, const Plan& plan, bool actAtOnce) {
    Held& held = ledgerOf(player).held.at(plan.id);
    const Goods reward = rewardOf(player.role, plan);
    held.toldExp = reward.exp;
    Value record = Value::table({{"1", plan.id},
                                 {"2", plan.row().taskClass},
                                 {"3", held.reached ? 1 : 0},
                                 {"4", held.cur},
                                 {"5", plan.amount},
                                 {"9", actAtOnce ? 1 : 0},
                                 {"10", rewardRecord(reward)}});
    if (plan.templateId != 0) record.set("11", templateBlock(plan));
    if (const NpcRow* npc = ownNpcOf(plan)) record.set("20", npcRecord(*npc));
    if (plan.goal != Goal::Patrol || held.reached) record.set("21", bystandersOf(plan, player.role.place));
    if (plan.goal == Goal::Patrol && plan.templateId == 0) record.set("ptrl", patrolBlock(plan.place));
    player.script("S7", record);
}

void sendRewardNotice(const Player& player, const Goods& reward) {
    const auto* contribution = findEntry(reward.items, GuildRules::kContributionItem, &ItemAmount::id);
    player.script("S21", Value::table({{"exp", reward.exp},
                                       {"money", valueAt(reward.coins, g_COINS_MONEY)},
                                       {"fctr", contribution ? contribution->count : 0},
                                       {"skpt", valueAt(reward.coins, g_COINS_SP)}}));
}

int dueNpcOf(const Player& player, const Plan& held) {
    if (isReached(player, held)) return held.row().lastNpcId;
    return held.goal == Goal::Pray ? 0 : held.goalNpc();
}

void sendHeadMarks(const Player& player) {
    std::map<int, std::string_view> due;
    for (const int id : offersFor(player)) due[StoryTaskConf::getDataById(id)->firstNpcId] = "accept";
    for (const Plan* plan : heldPlans(player)) due[dueNpcOf(player, *plan)] = "commit";
    std::erase_if(due, [&](const auto& mark) {
        const NpcRow* npc = mark.first < TaskNpcConf::kFirstId ? NpcInfoConf::getDataById(mark.first) : nullptr;
        return !npc || npc->mapId != player.role.place.mapId;
    });

    auto& shown = player.server.service<Marks>().byRole[player.role.charid];
    for (const auto& [npcId, state] : shown) {
        if (!due.contains(npcId))
            player.script("s2cDelNpcTaskState", Value::table({{"state", state}, {"oid", npcOid(npcId)}}));
    }
    for (const auto& [npcId, state] : due)
        player.script("s2cNpcTaskState", Value::table({{"state", state}, {"oid", Value::list({npcOid(npcId)})}}));
    shown = std::move(due);
}

}  // namespace vuro::server::tasks
