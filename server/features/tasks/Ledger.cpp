#include "server/features/tasks/Ledger.h"

#include <utility>

#include "base/Clock.h"
#include "config/combat/ExpConf.h"
#include "config/tasks/StoryTalkConf.h"
#include "config/tasks/TaskTempConf.h"
#include "server/Server.h"
#include "server/features/Pets.h"
#include "server/features/WallTime.h"
#include "server/features/activities/Calendar.h"
#include "server/features/activities/Errands.h"
#include "server/features/battle/Fights.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Records.h"
#include "server/features/tasks/Tasks.h"

namespace vuro::server::tasks {

namespace {

using TaskTempConf::kFindKind;

constexpr int kArmyDutyLevel = 45;

bool isWeapon(const ItemRecord& item) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    return row && row->type == g_ITEM_TYPE_ZHUANG_BEI && row->subType == g_EQUIP_WEAPON;
}

// Nothing for a goal that is no state. One who has no weapon at hand that he could wear, or no pet, isn't held up.
std::optional<bool> fulfils(const Role& role, const Plan& plan) {
    switch (plan.goal) {
        case Goal::WearWeapon: {
            const auto weapons = role.state<Belongings>().where(isWeapon);
            const auto canBePutOn = [&](const ItemRecord& item) {
                return item.pos == g_ITEM_POSITION_POCKET &&
                       objectionToWearing(role, *ItemsConf::getItemsDataByItemId(item.id)).empty();
            };
            return std::ranges::count(weapons, g_ITEM_POSITION_WILD, &ItemRecord::pos) > 0 ||
                   std::ranges::none_of(weapons, canBePutOn);
        }
        case Goal::FieldPet: return petsOf(role).empty() || fightingPetOf(role);
        case Goal::RaiseSkill:
            return std::ranges::any_of(skillsOf(role), [&](const auto& skill) { return skill.second >= plan.amount; });
        case Goal::OwnItem:
        case Goal::OwnKind:
            return !role.state<Belongings>()
                        .where([&](const ItemRecord& item) {
                            return item.pos == g_ITEM_POSITION_POCKET && isWanted(plan, item);
                        })
                        .empty();
        default: return std::nullopt;
    }
}

int errandClassOf(const Plan& leader) { return leader.id == kArmyDuty ? kArmyTaskClass : kMountainTaskClass; }

const Plan* leaderOf(const Player& player, const Plan& errand) {
    if (errand.templateId == 0) return nullptr;
    return heldPlan(player, errand.row().taskClass == kArmyTaskClass ? kArmyDuty : kMountainTrial);
}

// Lines that no talk of the task shows tell how it ended. He hands it in when he has read them. Whoever is asked always
// answers; other errands tell theirs only as a part of something larger.
bool endsWithTalk(const Player& player, const Plan& plan) {
    if (plan.row().taskTalkid != 0 || StoryTalkConf::getStoryTalkMsg(plan.id).empty()) return false;
    return plan.isStory() || plan.templateId == TaskTempConf::kFindPerson || leaderOf(player, plan);
}

// What hands the task in is told again at each start until it is read; the rest, which somebody else waits for, is
// heard once.
void tellEnd(const Player& player, const Plan& plan) {
    const Value talk = Value::table({{"id", plan.id}});
    if (plan.row().lastNpcId != 0) return player.report("s2cShowDialog", talk);
    if (player.started) player.script("s2cShowDialog", talk);
}

void tellBegin(Player& player, int taskId) {
    Held& held = ledgerOf(player).held.at(taskId);
    held.untold = true;
    held.toldAt = player.connection ? Clock::monotonic() : 0;
    player.script("S1", Value::table({{"id", taskId}}));
}

// Old gear can't be bought here, so one who has none left is spared these.
bool asksForOldGear(const Plan& errand) { return errand.goal == Goal::OwnKind && errand.templateId != kFindKind; }

void acceptNextErrand(Player& player, const Plan& leader, Arrival arrival = Arrival::New) {
    const auto errands = errandsOfClass(errandClassOf(leader));
    int& done = ledgerOf(player).held[leader.id].cur;
    const int told = done;
    while (asksForOldGear(errands[done]) && fulfils(player.role, errands[done]) == false) ++done;
    if (done != told) sendTask(player, leader);
    accept(player, errands[done], arrival);
}

void returnItem(Player& player, const Plan& plan) {
    if (plan.goal == Goal::UseItem) takeTaskItem(player, plan.itemId);
}

bool holdsMountainErrand(const Player& player) {
    return std::ranges::any_of(errandsOfClass(kMountainTaskClass),
                               [&](const Plan& errand) { return heldPlan(player, errand.id); });
}

void goOnAfterStory(Player& player, const Plan& plan) {
    ledgerOf(player).storyTask = 0;
    if (&plan != &storyPlans().back()) accept(player, *(&plan + 1));
}

void goOnAfterErrand(Player& player, const Plan& errand) {
    Ledger& ledger = ledgerOf(player);
    if (const Plan* leader = leaderOf(player, errand)) {
        if (++ledger.held[leader->id].cur >= leader->amount) return reachGoal(player, *leader);
        sendTask(player, *leader);
        return acceptNextErrand(player, *leader);
    }
    ledger.errandsToday = errandsToday(player.role) + 1;
    ledger.day = today();
    countActivity(player, kTownErrands);
    ledger.errandsToday == kWellPaidErrands ? player.report("s2cLSTask20") : acceptMountainErrand(player);
}

// Pets keep up with their owner.
void raisePet(Player& player) {
    const Pet* pet = fightingPetOf(player.role);
    if (!pet) return;
    int64_t exp = -pet->exp;
    for (int level = pet->level; level < player.role.level; ++level) exp += expConf::getPetMaxExp(level).value_or(0);
    grantPetExp(player, pet->oid, exp);
}

}  // namespace

const Plan* heldPlan(const Player& player, int taskId) {
    return ledgerOf(player).held.contains(taskId) ? planOf(taskId) : nullptr;
}

std::vector<const Plan*> heldPlans(const Player& player) {
    std::vector<const Plan*> plans;
    for (const auto& [id, held] : ledgerOf(player).held) {
        if (const Plan* plan = planOf(id)) plans.push_back(plan);
    }
    return plans;
}

bool isReached(const Player& player, const Plan& plan) { return ledgerOf(player).held.at(plan.id).reached; }

void accept(Player& player, const Plan& plan, Arrival arrival) {
    Ledger& ledger = ledgerOf(player);
    ledger.held[plan.id] = {.cur = plan.id == kArmyDuty ? ledger.armyErrandsDone : 0};
    if (plan.isStory()) ledger.storyTask = plan.id;
    if (arrival == Arrival::New) tellBegin(player, plan.id);
    sendTask(player, plan);
    sendHeadMarks(player);
    if (plan.goal == Goal::UseItem) lendTaskItem(player, plan.itemId);
    // An order of its own names the first errand too.
    if (plan.goal == Goal::Errands)
        acceptNextErrand(player, plan, plan.row().acceptTalk.empty() ? arrival : Arrival::Resumed);
}

void reachGoal(Player& player, const Plan& plan) {
    if (std::exchange(ledgerOf(player).held.at(plan.id).reached, true)) return;
    returnItem(player, plan);
    const bool isTold = endsWithTalk(player, plan);
    const bool atOnce = plan.row().lastNpcId == 0 && !isTold && plan.goal != Goal::ChoosePet;
    if (atOnce && handIn(player, plan)) return;
    // An item that he had all along must not send him off while he is still being told what to do.
    const bool beingTold = plan.goal == Goal::OwnItem || plan.goal == Goal::OwnKind || (isTold && plan.isStory());
    sendTask(player, plan, !atOnce && !beingTold);
    sendHeadMarks(player);
    if (isTold) tellEnd(player, plan);
}

void repeatEnds(Player& player) {
    for (const Plan* plan : heldPlans(player)) {
        const bool handsIn = plan->row().lastNpcId == 0 && endsWithTalk(player, *plan);
        if (handsIn && isReached(player, *plan)) tellEnd(player, *plan);
    }
}

void forgetTold(Player& player) {
    for (auto& [id, held] : ledgerOf(player).held) held.toldAt = 0;
}

void tellMissed(Player& player) {
    whenFree(player, [](Player& returned) {
        for (const Plan* plan : heldPlans(returned)) {
            const Held& held = ledgerOf(returned).held.at(plan->id);
            if (held.untold && held.toldAt == 0) tellBegin(returned, plan->id);
        }
    });
}

void lookAtState(Player& player) {
    // The link of a client that is gone may still stand: what it was sent has come once it is heard again.
    for (auto& [id, held] : ledgerOf(player).held) {
        if (player.started && held.toldAt > 0 && player.heardAt >= held.toldAt) held.untold = false, held.toldAt = 0;
    }
    if (!isFree(player)) return;
    const std::pair progress(player.role.level, player.role.exp);
    if (std::exchange(ledgerOf(player).progress, progress) != progress) {
        for (const Plan* plan : heldPlans(player)) {
            if (ledgerOf(player).held.at(plan->id).toldExp != rewardOf(player.role, *plan).exp) sendTask(player, *plan);
        }
    }
    for (const Plan* plan : heldPlans(player)) {
        const std::optional<bool> fulfilled = fulfils(player.role, *plan);
        if (fulfilled == true) reachGoal(player, *plan);
        if (fulfilled == false && asksForOldGear(*plan)) {  // sold, or broken down, since he was asked for it
            drop(player, plan->id);
            acceptNextErrand(player, *leaderOf(player, *plan));
            continue;
        }
        if (fulfilled == false && std::exchange(ledgerOf(player).held.at(plan->id).reached, false)) {
            sendTask(player, *plan);
            sendHeadMarks(player);
        }
    }
}

bool handIn(Player& player, const Plan& plan, const Goods& price, int64_t pieceOid) {
    const Goods reward = rewardOf(player.role, plan);
    if (refuse(player, objectionTo(player, price, reward))) return false;
    if (pieceOid != 0 && !takeItem(player, pieceOid)) return false;
    ledgerOf(player).held.erase(plan.id);
    player.script("S5", Value::table({{"id", plan.id}}));
    sendRewardNotice(player, reward);
    trade(player, price, reward);
    raisePet(player);
    player.server.service<Story>().handedIn(player, plan.id);

    if (plan.id == kArmyDuty) ledgerOf(player).armyDutyDone = true;
    if (plan.isStory()) goOnAfterStory(player, plan);
    if (plan.templateId != 0) goOnAfterErrand(player, plan);
    sendHeadMarks(player);
    return true;
}

void abandon(Player& player, const Plan& plan) {
    const Plan* leader = leaderOf(player, plan);
    if (plan.row().taskCancel != 1 || (leader && leader->isStory())) return player.notice("这个任务不能放弃");
    if (leader) return abandon(player, *leader);
    if (plan.goal == Goal::Errands) {
        for (const Plan& errand : errandsOfClass(errandClassOf(plan))) drop(player, errand.id);
    }
    if (plan.id == kArmyDuty) ledgerOf(player).armyErrandsDone = ledgerOf(player).held.at(plan.id).cur;
    ledgerOf(player).held.erase(plan.id);
    returnItem(player, plan);
    player.script("s2cAbandonTask", Value::table({{"id", plan.id}}));
    sendHeadMarks(player);
}

void drop(Player& player, int taskId) {
    const Plan* plan = heldPlan(player, taskId);
    if (ledgerOf(player).held.erase(taskId) == 0) return;
    if (plan) returnItem(player, *plan);
    player.script("S7", Value::table({{"1", taskId}, {"del", 1}}));
}

std::vector<int> offersFor(const Player& player) {
    const Ledger& ledger = ledgerOf(player);
    std::vector<int> offers;
    if (ledger.storyTask == 0 && !holdsMountainErrand(player)) offers.push_back(kMountainOffer);
    if (ledger.storyTask && player.role.level >= kArmyDutyLevel && !ledger.armyDutyDone && !heldPlan(player, kArmyDuty))
        offers.push_back(kArmyDuty);
    return offers;
}

void acceptOffer(Player& player, int taskId) {
    if (std::ranges::count(offersFor(player), taskId) == 0) return;
    taskId == kMountainOffer ? acceptMountainErrand(player) : accept(player, *planOf(taskId));
}

void acceptMountainErrand(Player& player) {
    const auto errands = errandsOfClass(kMountainTaskClass);
    accept(player, errands[errandsToday(player.role) % errands.size()]);
}

}  // namespace vuro::server::tasks
