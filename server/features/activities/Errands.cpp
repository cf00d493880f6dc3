// Activities that are one fight a run: those that NPCs hand out, and those whose foes roam the open country.
#include "server/features/activities/Errands.h"

#include <algorithm>

#include "config/Table.h"
#include "config/activities/ActivityConf.h"
#include "config/combat/ExpConf.h"
#include "core/constants/Battle.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "core/func/RichEscape.h"
#include "server/Collections.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/Questions.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/contests/Rivals.h"
#include "server/features/guild/Guilds.h"
#include "server/features/tasks/Tasks.h"
#include "server/features/team/Teams.h"
#include "server/features/world/Inhabitants.h"

namespace vuro::server {

namespace {

constexpr int kPhantomHunt = Activities::xingJiangXiaFanId;
constexpr int kContributionAPoint = 4;
constexpr int kOutlawsAMap = 3, kTreasureMap = 5100;
constexpr int kFirstStage = 110, kHarderAStage = 12;           // per cent of the level
constexpr int kLeastSilver = 6;                                // points that a run is paid for, however few it earns
constexpr int kWellPaidFights = 10;                            // a day, of an activity without a limit
constexpr int kStrengthForTeam[] = {100, 138, 160, 185, 210};  // per cent, for one to five

// Figures that fight when they are touched.
struct Roamers {
    int activity;
    std::string_view name;
    int monster, body;
    int maps[2];

    int64_t firstOid() const { return (int64_t{1} << 41) + 1000 * activity; }
    bool roam(int mapId) const { return std::ranges::count(maps, mapId) > 0; }
};
constexpr Roamers kRoamers[] = {{kPhantomHunt, "幻魔", 10012, 1000219, {1005, 1011}},
                                {kStarFiends, "地煞星", 10021, 1000121, {1013, 1014}}};
constexpr Cell kRoamingPlaces[] = {{-16, 6}, {18, -8}, {4, 14}};  // from the map's entrance

// Several rows of an activity are the stages of one run.
struct Errand {
    int id;  // of the activity
    SmallList<int, 3> monsters;
    int strength = 0;  // in per cent of a lone party's; 0: the monsters' own
};

constexpr Errand kErrands[] = {{kTownErrands, {10002, 10001}},
                               {kPhantomHunt, {10012, 10008}, 78},
                               {kSwordArray, {10015, 10015}, 76},
                               {kSwordArray, {10012, 10012, 10015}},
                               {kSwordArray, {10016, 10016, 10012}},
                               {kSwordArray, {10017, 10015, 10016}},
                               {kOutlawHunt, {10004, 10005, 10005}},
                               {kWinePool, {10013, 10013, 10010}},
                               {kOtherRealm, {10013, 10013, 10014}},
                               {kOtherRealm, {10014, 10015, 10017}},
                               {kOtherRealm, {10018, 10014, 10015}},
                               {kGeneralsGauntlet, {10004, 10005, 10007}, 72},
                               {kGeneralsGauntlet, {10005, 10007, 10007}, 80},
                               {kGeneralsGauntlet, {10016, 10007}, 80},
                               {kGeneralsGauntlet, {10016, 10016}, 78},
                               {kGeneralsGauntlet, {10016, 10016, 10007}, 105},
                               {kStarFiends, {10021, 10016, 10016}, 138},
                               {kGuildBandits, {10004, 10004, 10005}, 98}};
static_assert(std::ranges::is_sorted(kErrands, {}, &Errand::id));

// They lead the foes of the gauntlet's stages.
struct General {
    const char* name;
    int body;
};
constexpr General kGenerals[] = {
    {"张凤", 1000123}, {"陈桐", 1000122}, {"陈梧", 1000121}, {"徐盖", 1000122}, {"韩荣", 1000123}};

struct Stages {
    std::map<int, size_t> passed;  // of the run in progress, by activity; midnight doesn't end it
    SAVED_AS("errandStages", passed)
};

std::map<int, size_t>& stagesOf(Player& player) { return player.role.state<Stages>().passed; }

const Roamers* roamersOf(int activityId) { return findEntry(kRoamers, activityId, &Roamers::activity); }

// Nothing when he may have no other one today.
Goods rewardForRun(const Player& player, const ActivityRow& row) {
    if (player.role.level < row.level || timesLeft(player.role, row.id) == 0) return {};
    if (row.factionFlag == 1 && !guildOf(player.server, player.role)) return {};
    Goods reward = rewardForRuns(player.role, row.id, 1);
    // Each stage that is fought, and not swept, pays more than the one before.
    if (const int64_t stages = Table::findAll(kErrands, row.id).size(); stages > 1)
        reward.coins[g_COINS_MONEY] = reward.coins[g_COINS_MONEY] * (stages + 1) / 2;
    return reward;
}

// Followers help in any fight, but share only in what is meant for teams.
Goods shareOf(const Player& one, const Player& leader, const ActivityRow& row) {
    return &one == &leader || row.teamType != teamType_danRen ? rewardForRun(one, row) : Goods();
}

// Answers what it has brought on top.
Goods countRun(Player& player, const ActivityRow& row) {
    const Goods found = countActivity(player, row.id);
    if (row.id == kTownErrands) {
        player.server.service<Story>().handedIn(player, 0);
        player.server.service<Story>().taskFightWon(player);
    }
    if (row.factionFlag != 1) return found;
    const int contribution = kContributionAPoint * row.perHyValue;
    return found + earnForGuild(player, contribution, contribution);
}

// Why he helps his leader for nothing.
std::string whyUnpaid(const Player& player, const ActivityRow& row) {
    if (row.teamType == teamType_danRen) return "只是随队相助";
    if (timesLeft(player.role, row.id) == 0) return "今天的次数已用完";
    if (player.role.level < row.level) return valueToString("未满", row.level, "级");
    return row.factionFlag == 1 && !guildOf(player.server, player.role) ? "还没有帮派" : "只是随队相助";
}

const Roamers* roamersAround(const Player& player) {
    const Roamers* found =
        firstWhere(kRoamers, [&](const Roamers& roamers) { return roamers.roam(player.role.place.mapId); });
    const bool any = found && player.server.options.inhabited &&
                     player.role.level >= ActivityConf::getDataById(found->activity)->level;
    return any ? found : nullptr;
}

void listRoamers(const Player& player, Value& objects) {
    const Roamers* roamers = roamersAround(player);
    if (!roamers || timesLeft(player.role, roamers->activity) == 0) return;
    const Place entrance = entranceOf(player.role.place.mapId).value_or(player.role.place);
    for (int64_t oid = roamers->firstOid(); const Cell offset : kRoamingPlaces) {
        const Place place = freePlaceNear({entrance.mapId, {entrance.cell.x + offset.x, entrance.cell.y + offset.y}});
        const Inhabitant one{oid++, OBJECT_MONSTER, roamers->monster, roamers->name, roamers->body};
        if (!hasBeaten(player, one.oid, listRoamers))
            objects.append(one.objectRecord(place.cell).set(g_OBJ_LEVEL, player.role.level));
    }
}

void fightRoamer(Player& player, int64_t oid) {
    const Roamers* roamers = roamersAround(player);
    if (!roamers || oid < roamers->firstOid() || oid >= roamers->firstOid() + std::ssize(kRoamingPlaces)) return;
    const Team* team = teamOf(player);
    if (roamers->activity == kStarFiends && (!team || &team->leader() != &player))
        return player.notice("挑战地煞星只能组队进行，并且由队长执行");
    startErrand(player, roamers->activity, oid);
}

}  // namespace

void endRun(Player& player, int activityId, std::string_view verdict, const Goods& gains,
            std::function<void(Player&)> next) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    const int left = timesLeft(player.role, activityId);
    const bool hasLimit = row.totalCnt != ActivityRow::kNoLimit;
    const bool mayGoOn = left > 0 && (row.factionFlag != 1 || guildOf(player.server, player.role));
    const std::string rest = gains.isEmpty() && left > 0 ? valueToString("，你", whyUnpaid(player, row), "，没有奖励")
                             : !hasLimit                 ? ""
                             : left == 0                 ? "，今天的次数已用完"
                                                         : valueToString("，今天还剩", left, "次");
    if (!mayGoOn || !next)
        showVerdict(player, valueToString(verdict, rest), gains);
    else
        askToGoOn(player, activityId, valueToString(verdict, "，获得", inWords(gains), rest), std::move(next));
    player.reports.back().data.set("activity", row.name);  // the title of the mail, should he never read this
}

void tellWhoIsUnpaid(Player& leader, int activityId) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    for (Player* helper : followersOf(leader)) {
        if (!shareOf(*helper, leader, row).isEmpty()) continue;
        if (!teamOf(leader)->toldUnpaid.emplace(activityId, helper->role.charid).second) continue;
        const std::string news = valueToString(whyUnpaid(*helper, row), "，拿不到", row.name, "的奖励");
        helper->notice("你" + news);
        leader.notice(escapeRichText(helper->role.name) + news);
    }
}

void payRuns(FightSetup& setup, Player& leader, int activityId) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    setup.namesReward = false;
    setup.paid = [&row](Player& player) { return countRun(player, row); };
    for (const Player* one : bandOf(leader)) {
        const Goods reward = shareOf(*one, leader, row);
        if (!reward.isEmpty()) setup.rewards[one->role.charid] = reward;
    }
}

void finishQuiz(Player& player, int activityId) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    const std::string verdict = valueToString(row.name, "过关");
    Goods reward = rewardForRun(player, row);
    if (!reward.isEmpty())
        reward = deliver(player.server, player.role, {std::string(row.name), verdict, reward}) + countRun(player, row);
    whenFree(player, [=](Player& winner) {
        sendLineUp(winner, {});  // nobody fought
        endRun(winner, activityId, verdict, reward);
    });
}

void startErrand(Player& player, int activityId, int64_t roamer) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    if (refuseWhileFollowing(player) || !requireActivity(player, activityId) ||
        (row.factionFlag == 1 && !requireGuild(player)))
        return;
    if (timesLeft(player.role, activityId) == 0) return player.notice("今天的次数已经用完了");
    std::vector<battle::Fighter> foes;
    const auto stages = Table::findAll(kErrands, activityId);
    const size_t stage = std::min(stagesOf(player)[activityId], stages.size() - 1);
    const int level = player.role.level * (kFirstStage + kHarderAStage * static_cast<int>(stage)) / 100;
    for (const int id : stages[stage].monsters) {
        battle::Fighter& foe = foes.emplace_back(monster(id, level));
        if (const Roamers* roamers = roamersOf(activityId); roamers && roamers->monster == id) foe.name = roamers->name;
    }
    if (const int strength = stages[stage].strength; strength > 0) {
        // Newcomers who are taken along make it no harder.
        const auto equals = std::ranges::count_if(
            followersOf(player), [&row](const Player* follower) { return follower->role.level >= row.level; });
        measureByParty(player.server, foes, strength * kStrengthForTeam[equals] / 100);
    }
    if (activityId == kGeneralsGauntlet) disguise(foes.front(), kGenerals[stage].name, kGenerals[stage].body);
    FightSetup setup{.sides = {partyOf(player), std::move(foes)}, .type = g_FIGHT_SUBTYPE_QUICK_FIGHT, .speedUp = 1};
    tellWhoIsUnpaid(player, activityId);
    if (stage + 1 == stages.size()) payRuns(setup, player, activityId);
    setup.ended = [&world = player.server.world, &row, leader = player.role.charid, roamer, stage = stage + 1,
                   last = stages.size()](const FightOutcome& outcome) {
        const std::function<void(Player&)> goOn = [id = row.id](Player& asked) { startErrand(asked, id); };
        for (Player* winner : outcome.winners(world)) {
            const bool leads = winner->role.charid == leader;
            size_t& passed = stagesOf(*winner)[row.id];
            if (leads || stage == last || passed + 1 == stage) passed = stage % last;
            if (stage == last) {
                // What roams is looked for anew.
                endRun(*winner, row.id,
                       row.id == kGuildBandits ? "赶走了帮派强盗"
                       : last > 1              ? valueToString(row.name, "通关")
                                               : "战斗胜利",
                       outcome.gainsOf(winner->role.charid), leads && !roamersOf(row.id) ? goOn : nullptr);
                if (roamer != 0) removeBeaten(*winner, roamer, listRoamers);
            } else {
                const std::string progress = valueToString(row.name, "已过第", stage, "关，共", last, "关");
                leads ? askToGoOn(*winner, row.id, progress + "，全部通过才有奖励", goOn) : winner->notice(progress);
            }
        }
    };
    startFight(player.server, std::move(setup));
}

Goods rewardForRuns(const Role& role, int activityId, int runs) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    const int64_t points = int64_t{std::max(row.perHyValue, 1)} * runs;
    const int64_t stages = Table::findAll(kErrands, activityId).size();  // the longer, the more silver
    // A team has to be found first; star fiends beat who comes alone one time in four.
    const int effort = activityId == kStarFiends ? 4 : row.teamType == teamType_zuDui ? 2 : 1;
    const int64_t silver = std::max<int64_t>(points, kLeastSilver * runs) * std::max<int64_t>(stages, 1) * effort;
    Goods reward = Goods::coin(g_COINS_MONEY, silver * (1000 + 50 * role.level)) +
                   Goods{.exp = points * expConf::barOf(role.level) * 3 / 100};
    const int done = timesDone(role, activityId);
    const int maps = activityId == kOutlawHunt ? (done + runs) / kOutlawsAMap - done / kOutlawsAMap : 0;
    if (maps > 0) reward.items = {{kTreasureMap, maps}};
    const bool hasLimit = row.totalCnt != ActivityRow::kNoLimit;
    if (!hasLimit) reward = dwindled(reward, done, kWellPaidFights);
    if (hasLimit ? runs < timesLeft(role, activityId) : done > 0) return reward;
    for (const int itemId : row.reward) {
        if (itemId < kMoneyItem) reward.items.push_back({itemId});
    }
    return reward;
}

void registerErrands(Server& server) {
    for (const Errand& errand : kErrands) offerActivity(server, errand.id);
    server.world.listingObjects.connect(listRoamers);
    server.world.attacked.connect(fightRoamer);
    server.service<CalendarEvents>().dayTurned.connect([](Player& player) {
        if (player.watching) callBack(player, listRoamers);
    });
}

}  // namespace vuro::server
