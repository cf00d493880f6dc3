// The requests by which a player moves his tasks on.

#include "server/features/tasks/Tasks.h"

#include "base/Clock.h"
#include "config/guide/GuideFightConf.h"
#include "config/tasks/TaskNpcConf.h"
#include "core/constants/Battle.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/Pets.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/chat/Chat.h"
#include "server/features/items/Items.h"
#include "server/features/tasks/Records.h"
#include "server/features/team/Teams.h"
#include "server/features/world/Inhabitants.h"

namespace vuro::server {

using namespace tasks;

namespace {

constexpr int kTeachingFight = 4;
constexpr int kPlaceReach = 16;  // cells; the client stops 8 short
constexpr double kPatrolCountSeconds = 2;

bool isOnMapOf(const Player& player, int npcId) {
    const NpcRow* npc = NpcInfoConf::getDataById(npcId);
    return npc && npc->mapId == player.role.place.mapId;
}

bool standsAt(const Player& player, const Place& place) {
    return player.role.place.mapId == place.mapId &&
           areNear(player.walkTarget.value_or(player.role.place.cell), place.cell, kPlaceReach);
}

// A held task with this goal that isn't reached yet.
const Plan* pursued(const Player& player, Goal goal, const std::function<bool(const Plan&)>& fits) {
    for (const Plan* plan : heldPlans(player)) {
        if (plan->goal == goal && !isReached(player, *plan) && fits(*plan)) return plan;
    }
    return nullptr;
}

bool isDue(const Player& player, const Plan& plan) { return heldPlan(player, plan.id) && !isReached(player, plan); }

// Who follows can't talk to anybody. Until he has, his leader's next tasks aren't his, so he reads this once.
void tellWhoMustTalk(const Player& leader, const Plan& plan) {
    const Team* team = teamOf(leader);
    if (!team || &team->leader() != &leader) return;
    const auto tell = [&plan](const Player& mate) {
        if (!followsLeader(mate) || !isDue(mate, plan)) return;
        mate.notice(valueToString("你也要与", NpcInfoConf::getDataById(plan.goalNpc())->npcName,
                                  "交谈，可在队伍面板暂时离队，再回归队伍"));
    };
    for (Player* mate : team->players()) whenFree(*mate, tell);
}

// After the first fight that isn't his since he has got on with his own tasks.
void tellHelper(const Player& helper) {
    Ledger& ledger = ledgerOf(helper);
    if (std::exchange(ledger.helpedDuring, ledger.storyTask) == ledger.storyTask) return;
    helper.notice(ledger.storyTask == 0 ? "你只是随队相助，没有奖励"
                                        : "你只是随队相助，可在队伍面板暂时离队，去做自己的任务");
}

// It counts for all of the team who have the same task.
void fight(Player& player, const Plan& plan) {
    Server& server = player.server;
    const auto ended = [&server, &plan](const FightOutcome& outcome) {
        for (Player* fighter : outcome.winners(server.world)) {
            if (!isDue(*fighter, plan)) {
                if (followsLeader(*fighter)) tellHelper(*fighter);
                continue;
            }
            server.service<Story>().taskFightWon(*fighter);
            reachGoal(*fighter, plan);
            // A task that ends with its fight celebrates by itself.
            if (heldPlan(*fighter, plan.id))
                fighter->notice(valueToString("战胜了", NpcInfoConf::getDataById(plan.goalNpc())->npcName));
        }
    };
    const bool teaches = !GuideFightConf::getFightInfo(plan.id).empty();
    std::vector<int64_t> learners;
    for (const Player* one : bandOf(player)) {
        if (teaches && isDue(*one, plan)) learners.push_back(one->role.charid);
    }
    const std::vector<battle::Fighter> party = partyOf(player);
    startFight(server, {.sides = {party, foesOf(plan, party)},
                        .type = g_FIGHT_SUBTYPE_QUICK_FIGHT,
                        .speedUp = 1,
                        .learners = learners,
                        .ended = ended});
}

void offerPets(const Player& player, const Plan& plan) {
    player.script("s2c_task_slc_rwd",
                  Value::table({{"id", plan.id}, {"pet", Value::list({kFirstPets[0], kFirstPets[1]})}}));
}

void onConfirmTalk(Player& player, const Value& request) {
    const int taskId = request["tid"].toInt(), npcId = request["nid"].toInt();
    if (!isOnMapOf(player, npcId)) return;
    const Plan* plan = heldPlan(player, taskId);
    if (!plan) {
        const StoryTaskRow* row = StoryTaskConf::getDataById(taskId);
        if (row && row->firstNpcId == npcId) acceptOffer(player, taskId);
        return;
    }
    if (isReached(player, *plan)) return;
    if (plan->goalNpc() != npcId && !TaskNpcConf::standsBeside(npcId, taskId)) return;
    if (plan->goal == Goal::Fight) return fight(player, *plan);
    if (plan->goal != Goal::Talk && plan->goal != Goal::ChoosePet) return;
    reachGoal(player, *plan);
    tellWhoMustTalk(player, *plan);
}

void onCommit(Player& player, const Value& request) {
    const auto& commitEventTask = player.server.service<Story>().commitEventTask;
    if (commitEventTask && commitEventTask(player, request["id"].toInt())) return;
    const Plan* plan = heldPlan(player, request["id"].toInt());
    if (!plan || !isReached(player, *plan)) return player.notice("任务尚未完成");
    if (const int npcId = plan->row().lastNpcId; npcId != 0 && !isOnMapOf(player, npcId)) return;
    if (plan->goal == Goal::ChoosePet) return offerPets(player, *plan);
    if (plan->goal == Goal::OwnKind) return player.notice("请选择要提交的物品");
    handIn(player, *plan, plan->goal == Goal::OwnItem ? Goods::item(plan->itemId) : Goods());
}

void onPaidItem(Player& player, const Value& request) {
    const Plan* plan = heldPlan(player, request["id"].toInt());
    const int64_t oid = request["oid"].toInt64();
    const ItemRecord* item = itemOf(player.role, oid);
    const bool asked = plan && (plan->goal == Goal::OwnItem || plan->goal == Goal::OwnKind);
    if (!asked || !item || !isWanted(*plan, *item)) return player.notice("这不是任务需要的物品");
    if (const int npcId = plan->row().lastNpcId; npcId != 0 && !isOnMapOf(player, npcId)) return;
    if (isReached(player, *plan)) handIn(player, *plan, {}, oid);
}

void onPetChosen(Player& player, const Value& request) {
    const Plan* plan = heldPlan(player, request["id"].toInt());
    const int petId = request["pet"].toInt();
    if (!plan || plan->goal != Goal::ChoosePet || !isReached(player, *plan)) return;
    if (std::ranges::count(kFirstPets, petId) > 0 && grantPet(player, petId, player.role.level)) handIn(player, *plan);
}

template <Goal Kind>
void onDoneAtNpc(Player& player, const Value& request) {
    const int npcId = request["id"].toInt();
    const auto fits = [&](const Plan& plan) { return plan.goalNpc() == npcId && isOnMapOf(player, npcId); };
    if (const Plan* plan = pursued(player, Kind, fits)) reachGoal(player, *plan);
}

void onItemUsed(Player& player, const Value& request) {
    const auto fits = [&](const Plan& plan) {
        return plan.itemId == request["id"].toInt() && standsAt(player, plan.place);
    };
    if (const Plan* plan = pursued(player, Goal::UseItem, fits)) reachGoal(player, *plan);
}

void onReported(Player& player, const Value& request) {
    const auto fits = [&](const Plan& plan) { return plan.id == request["taskid"].toInt(); };
    if (const Plan* plan = pursued(player, Goal::Report, fits)) reachGoal(player, *plan);
}

void onAbandon(Player& player, const Value& request) {
    if (const Plan* plan = heldPlan(player, request["id"].toInt())) abandon(player, *plan);
}

void onChallengeTaken(Player& player, int64_t oid) {
    const auto fits = [&](const Plan& plan) {
        return npcOid(plan.goalNpc()) == oid && isOnMapOf(player, plan.goalNpc());
    };
    if (const Plan* plan = pursued(player, Goal::Challenge, fits)) fight(player, *plan);
}

void sendOffers(Player& player, const Value&) {
    player.script("s2cCanAccept", Value::table({{"list", toSaved(offersFor(player))}}));
}

void onEnterPatrol(Player& player, const Value&) {
    const auto isHere = [&](const Plan& plan) { return plan.place.mapId == player.role.place.mapId; };
    const Plan* plan = pursued(player, Goal::Patrol, isHere);
    if (plan) ledgerOf(player).held[plan->id].nextCountAt = Clock::monotonic() + kPatrolCountSeconds;
    player.script("S4", Value::table({{"status", plan ? 1 : 0}}));
}

// True when one was under way.
bool stopPatrol(Player& player) {
    bool stopped = false;
    for (auto& [id, held] : ledgerOf(player).held) stopped |= std::exchange(held.nextCountAt, 0) != 0;
    return stopped;
}

void onQuitPatrol(Player& player, const Value& = {}) {
    if (stopPatrol(player)) player.script("S4", Value::table({{"status", 0}}));
}

void countPatrol(Player& player) {
    const Plan* plan = pursued(player, Goal::Patrol, [&](const Plan& patrol) {
        const double due = ledgerOf(player).held[patrol.id].nextCountAt;
        return due != 0 && due <= Clock::monotonic();
    });
    if (!plan || !isFree(player)) return;
    Held& held = ledgerOf(player).held[plan->id];
    held.nextCountAt = Clock::monotonic() + kPatrolCountSeconds;
    if (++held.cur < plan->amount) return sendTask(player, *plan);
    onQuitPatrol(player);
    reachGoal(player, *plan);
}

void sendOrBeginTasks(Player& player) {
    if (!player.server.service<Story>().told) return;
    if (ledgerOf(player).storyTask) {
        for (const Plan* plan : heldPlans(player)) sendTask(player, *plan);
        return sendHeadMarks(player);
    }
    const int level = player.role.level;
    const auto plans = storyPlans();
    const auto first = std::ranges::find_if(plans, [=](const Plan& plan) { return level == 1 || plan.level > level; });
    ledgerOf(player).storyTask = 0;
    first == plans.end() ? sendHeadMarks(player) : accept(player, *first, Arrival::Resumed);
}

void sendEntry(const Player& player, const Plan& due, int npcId) {
    if (isReached(player, due)) {
        player.script("s2cNpcTask", Value::table({{"2", Value::list({due.id})}, {"id", npcId}}));
    } else {
        player.script("S23", Value::table({{"1", due.id}, {"2", npcId}}));
    }
}

void openMenuFor(const Player& player, const Plan& plan, int npcId) {
    const bool standing = npcId < TaskNpcConf::kFirstId;
    player.script("clear_btn", standing ? Value::table({{"npc_oid", npcOid(npcId)}}) : Value::table());
    sendEntry(player, plan, npcId);
    player.send(S2C_NPC_FUNC_END, Value::table({{"id", npcId}}));
}

void addTaskEntries(const Player& player, int npcId) {
    std::vector<int> offers = offersFor(player);
    std::erase_if(offers, [=](int id) { return StoryTaskConf::getDataById(id)->firstNpcId != npcId; });
    if (!offers.empty()) player.script("s2cNpcTask", Value::table({{"1", toSaved(offers)}, {"id", npcId}}));
    for (const Plan* plan : heldPlans(player)) {
        if (dueNpcOf(player, *plan) == npcId) sendEntry(player, *plan, npcId);
    }
}

// Where to begin.
void welcome(Player& player) {
    if (!player.server.options.inhabited) return;
    const bool hasTask = !isPast(player, storyPlans().back().id);
    sendChat({&player}, systemLine(ChatChannel::World, hasTask ? "欢迎踏上封神之路！点击左侧的任务，便会自动前往。"
                                                               : "欢迎踏上封神之路！点击“活动”，看看今天有什么可做。"));
}

}  // namespace

bool holdsTask(const Role& role, int taskId) { return role.state<Ledger>().held.contains(taskId); }

bool isPast(const Player& player, int taskId) {
    if (!player.server.service<Story>().told) return true;
    const std::optional<int> current = ledgerOf(player).storyTask;
    if (!current) return player.role.level >= planOf(taskId)->level;  // he is about to be given his first
    return current == 0 || planOf(*current) > planOf(taskId);
}

bool hasFinishedStory(const Role& role) { return role.state<Ledger>().storyTask == 0; }

void jumpToStoryTask(Player& player, int taskId) {
    const Plan* plan = planOf(taskId);
    if (!plan || !plan->isStory()) throw std::invalid_argument(valueToString(taskId, " is no task of the main story"));
    for (const Plan* held : heldPlans(player)) drop(player, held->id);
    accept(player, *plan, Arrival::Resumed);
}

bool isInTeachingFight(const Player& player) {
    return std::ranges::any_of(ledgerOf(player).held,
                               [](const auto& one) { return one.second.isTaught && !one.second.reached; });
}

bool talkAboutTasks(Player& player, int npcId) {
    onQuitPatrol(player);
    const auto plans = heldPlans(player);
    const auto due = std::ranges::find_if(plans, [&](const Plan* plan) {
        return dueNpcOf(player, *plan) == npcId || TaskNpcConf::standsBeside(npcId, plan->id);
    });
    if (due == plans.end()) return npcId >= TaskNpcConf::kFirstId;
    if (isReached(player, **due) && (*due)->row().lastNpcId == 0) {  // held up by a full bag
        onCommit(player, Value::table({{"id", (*due)->id}}));
    } else if ((*due)->goal == Goal::Lesson) {
        ledgerOf(player).held.at((*due)->id).isTaught = true;
        player.script("s2cShowUiFn", Value::table({{"uikey", "TeachingFight"}, {"id", kTeachingFight}}));
    } else if ((*due)->goal == Goal::Challenge) {
        player.script("s2cShowUiFn", Value::table({{"uikey", "NpcFightConfirm"}}));
    } else {
        openMenuFor(player, **due, dueNpcOf(player, **due));
    }
    return true;
}

void registerTasks(Server& server) {
    server.onScript("c2s_confirm_talk", ifFree(onConfirmTalk));
    server.onScript("c2s_commit_task", ifFree(onCommit));
    server.onScript("c2s_task_paid_item", ifFree(onPaidItem));
    server.onScript("c2s_task_paid_equip", ifFree(onPaidItem));
    server.onScript("c2s_pet_reward", ifFree(onPetChosen));
    server.onScript("c2s_teach_fight", ifFree(onDoneAtNpc<Goal::Lesson>));
    server.onScript("c2s_process", ifFree(onDoneAtNpc<Goal::Pray>));
    server.onScript("c2s_use_item", ifFree(onItemUsed));
    server.onScript("c2s_task_client_set", ifFree(onReported));
    server.onScript("c2s_accept_lstask",
                    ifFree([](Player& player, const Value&) { acceptOffer(player, kMountainOffer); }));
    server.onScript("c2s_enter_patrol", ifFree(onEnterPatrol));
    server.onScript("pt_enter_patrol", ifFree(onEnterPatrol));
    // The client has ended it by itself; an answer would stop the walk that broke it off.
    server.onScript("c2s_quit_patrol", [](Player& player, const Value&) { stopPatrol(player); });
    server.onScript("pt_quit_patrol", onQuitPatrol);
    server.onScript("c2s_abandon_task", onAbandon);
    server.onQuery("c2s_can_accept", sendOffers);

    server.world.attacked.connect(onChallengeTaken);
    server.world.arrived.connect([](Player& player) {
        onQuitPatrol(player);
        for (auto& [id, held] : ledgerOf(player).held) held.isTaught = false;
        sendHeadMarks(player);
    });
    server.service<NpcMenus>().opening.connect(addTaskEntries);
    server.playerReady.connect(sendOrBeginTasks);
    server.playerReady.connect(welcome);
    server.playerReady.connect(tellMissed);  // after his team: a follower's client keeps the scene for later
    server.playerStarted.connect(repeatEnds);
    server.playerStarted.connect(forgetTold);
    server.ticked.connect([&server] {
        for (Player* player : server.world.players()) {
            lookAtState(*player);
            countPatrol(*player);
        }
    });
}

}  // namespace vuro::server
