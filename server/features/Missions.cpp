// The chapters: stages that are fought for stars or swept, their daily tries, first kills, and the boxes for stars.

#include <algorithm>

#include "config/names/Vocabulary.h"
#include "config/tasks/ChapterConf.h"
#include "config/tasks/MissionEntryConf.h"
#include "core/constants/Battle.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/contests/Rivals.h"
#include "server/features/items/Items.h"
#include "server/features/pay/Vip.h"

namespace vuro::server {

namespace {

using Chapter = ChapterConf::Row;
using ChapterConf::kAllStars, ChapterConf::kMostSweeps;

constexpr int kLevelsAChapter = 9, kEliteLevels = 6;
// The strength of elite stages, in per cent of a party's. The last of each chapter can be lost at its own level; how
// much that takes depends on its boss's skills.
constexpr int kLastElites[] = {370, 420, 240, 250, 275, 158}, kOtherElites = 170;
constexpr int kLastNormals[] = {0, 0, 0, 210, 230, 0};  // 0: as its row has it
// Elites grow with whoever comes late, and stay so many levels behind him; the last of a chapter lose so much of their
// lead for each level that he is above them.
constexpr int kElitesLag = 3, kLostLead = 4;

struct Campaign {
    std::map<int, int> stars;                    // by mission
    std::map<int, int> normalBoxes, eliteBoxes;  // by chapter: the claimed ones, as bits
    std::string day;
    std::map<int, int> fought, bought;  // on that day, by mission
    SAVED_AS("campaign", stars, normalBoxes, eliteBoxes, day, fought, bought)

    int starsOf(int mission) const { return valueAt(stars, mission); }
};

struct FirstKill {
    int mission = 0, job = 0, level = 0, rounds = 0;
    std::string name;
    Value video;
    SAVED_FIELDS(mission, job, level, rounds, name, video)
};

struct FirstKills {
    std::vector<FirstKill> kills;  // the earliest of each job, for every boss
    SAVED_AS("firstKills", kills)
};

Campaign& campaignOf(Player& player) {
    Campaign& campaign = player.role.state<Campaign>();
    if (isNewDay(campaign.day)) {
        campaign.fought.clear();
        campaign.bought.clear();
    }
    return campaign;
}

bool hasBoss(const MissionRow& mission) { return Func::judgeMissionType(mission.mtype) != g_MISSION_NORMAL; }

int highestChapter(const Campaign& campaign, int side) {
    const Chapter* unfinished = firstWhere(ChapterConf::data, [&](const Chapter& chapter) {
        return campaign.starsOf(ChapterConf::missionsOf(chapter, side).back()) == 0;
    });
    return unfinished ? unfinished->id : ChapterConf::maxChap;
}

// Only bosses count, the hidden one among them.
int starsIn(const Campaign& campaign, const Chapter& chapter, int side) {
    int sum = campaign.starsOf(chapter.hide.entry(side));
    for (const int id : ChapterConf::missionsOf(chapter, side)) {
        if (hasBoss(*MissionEntryConf::getDataByIndex(id))) sum += campaign.starsOf(id);
    }
    return sum;
}

void sendRows(Player& player, const std::vector<int>& missions) {
    const Campaign& campaign = campaignOf(player);
    Value rows;
    for (const int id : missions) {
        rows.set(std::to_string(id), Value::table({{g_MISSION_DEAL_STAR, campaign.starsOf(id)},
                                                   {g_MISSION_DEAL_LEFT, valueAt(campaign.fought, id)},
                                                   {g_MISSION_DEAL_BUYCOUNT, valueAt(campaign.bought, id)},
                                                   {g_MISSION_DEAL_TASK, 0}}));
    }
    player.script("ss2c_mission_info", rows);
}

void sendStars(Player& player, const Chapter& chapter) {
    const Campaign& campaign = campaignOf(player);
    player.script("s2c_MSStarInfo", Value::table({{"chap", chapter.id},
                                                  {"n_star", starsIn(campaign, chapter, g_MISSION_INDEX_NORMAL)},
                                                  {"n_rwd", valueAt(campaign.normalBoxes, chapter.id)},
                                                  {"e_star", starsIn(campaign, chapter, g_MISSION_INDEX_ELITE)},
                                                  {"e_rwd", valueAt(campaign.eliteBoxes, chapter.id)}}));
}

void sendHighestChapters(Player& player) {
    const Campaign& campaign = player.role.state<Campaign>();
    player.script("s2c_fb_max", Value::table({{"mission", highestChapter(campaign, g_MISSION_INDEX_NORMAL)},
                                              {"elite", highestChapter(campaign, g_MISSION_INDEX_ELITE)}}));
}

// Always answered: the client counts the replies.
void onChapterInfo(Player& player, const Value& request) {
    const Chapter* chapter = ChapterConf::getDataById(request["chap"].toInt());
    if (!chapter) return sendRows(player, {});
    std::vector<int> missions(chapter->team.begin(), chapter->team.end());
    missions.insert(missions.end(), chapter->elite.begin(), chapter->elite.end());
    missions.insert(missions.end(), chapter->hide.begin(), chapter->hide.end());
    sendStars(player, *chapter);
    sendRows(player, missions);
}

Goods rewardOf(const Role& role, const MissionRow& mission, bool first, int times = 1) {
    return Goods::coin(g_COINS_MONEY, mission.money * times) + Goods{.exp = mission.expAt(role.level) * times} +
           Goods::listed(first ? mission.firstReward : mission.rewards, times);
}

std::string objectionToPlaying(Player& player, const MissionRow& mission, int times, const Goods& price) {
    const Campaign& campaign = campaignOf(player);
    if (isFighting(player)) return "战斗中不能执行该操作";
    if (!ChapterConf::isReached(mission.index, [&](int id) { return campaign.starsOf(id); })) return "该关卡尚未开放";
    if (mission.times > 0 && valueAt(campaign.fought, mission.index) + times > mission.times) return "今日挑战次数不足";
    return objectionTo(player, price, rewardOf(player.role, mission, campaign.starsOf(mission.index) == 0, times));
}

// A boss gives one star less for each of the party who has fallen.
int starsFor(const MissionRow& mission, const FightOutcome& outcome) {
    const auto fallen =
        std::ranges::count_if(outcome.fighters, [](const auto& one) { return one.side == 0 && one.isDead(); });
    return hasBoss(mission) ? std::max(kAllStars - static_cast<int>(fallen), 1) : kAllStars;
}

const FirstKill* firstKillOf(Player& player, int mission, std::optional<int> job) {
    return firstWhere(player.server.state<FirstKills>().kills, [&](const FirstKill& kill) {
        return kill.mission == mission && kill.job == job.value_or(kill.job);
    });
}

void recordWin(Player& player, const Chapter& chapter, const MissionRow& mission, const FightOutcome& outcome) {
    Campaign& campaign = campaignOf(player);
    const Role& role = player.role;
    campaign.stars[mission.index] = std::max(campaign.starsOf(mission.index), starsFor(mission, outcome));
    ++campaign.fought[mission.index];
    if (hasBoss(mission) && !firstKillOf(player, mission.index, role.job)) {
        player.server.state<FirstKills>().kills.push_back(
            {mission.index, role.job, role.level, outcome.rounds, role.name, outcome.videos[0]});
    }
    sendRows(player, {mission.index});
    sendStars(player, chapter);
}

template <auto Missions>
void onFight(Player& player, const Value& request) {
    const Chapter* chapter = ChapterConf::getDataById(request["chap"].toInt());
    const int position = std::clamp(request["id"].toInt(-1), -1, 100) + 1;
    const MissionRow* mission =
        chapter ? MissionEntryConf::getDataByIndex((chapter->*Missions).entry(position)) : nullptr;
    if (!mission || player.role.level < chapter->level) return player.notice("该关卡尚未开放");
    const Goods price{.energy = mission->energy};
    if (refuse(player, objectionToPlaying(player, *mission, 1, price))) return;

    const bool elite = mission->times > 0;
    const int ownLevel = 1 + kLevelsAChapter * (chapter->id - 1) + position / 2 + (elite ? kEliteLevels : 0);
    const int level = elite ? std::max(ownLevel, player.role.level - kElitesLag) : ownLevel;
    const Goods reward = rewardOf(player.role, *mission, campaignOf(player).starsOf(mission->index) == 0);
    FightSetup setup{.sides = {partyOf(player.server, player.role)},  // alone, as only his energy is spent
                     .type = g_FIGHT_SUBTYPE_QUICK_FIGHT,
                     .speedUp = 1,
                     .rewards = {{player.role.charid, reward}},
                     .sendsResult = false};
    for (const int id : mission->monsterGroup) {
        if (id != 0) setup.sides[1].push_back(monster(id, level));
    }
    const int side = elite ? g_MISSION_INDEX_ELITE : g_MISSION_INDEX_NORMAL;
    const bool last = mission->index == ChapterConf::missionsOf(*chapter, side).back();
    if (const int strength = kLastNormals[chapter->id - 1]; last && !elite && strength > 0)
        measureByParty(player.server, setup.sides[1], strength);
    if (elite) {
        const int lost = kLostLead * std::max(player.role.level - ownLevel, 0);
        measureByParty(player.server, setup.sides[1],
                       last ? std::max(kLastElites[chapter->id - 1] - lost, kOtherElites) : kOtherElites);
    }
    setup.ended = afterFight(player, [chapter, mission](Player& fighter, const FightOutcome& outcome) {
        const int64_t charid = fighter.role.charid;
        if (!outcome.wonBy(charid)) return fighter.report("s2cMissionResult", Value::table({{"status", 0}}));
        recordWin(fighter, *chapter, *mission, outcome);
        constexpr std::string_view kStars[] = {"一星", "二星", "三星"};
        const std::string verdict =
            valueToString(hasBoss(*mission) ? kStars[starsFor(*mission, outcome) - 1] : "", "通关");
        fighter.report("s2cMissionResult", describe(outcome.gainsOf(charid)).set("status", 1).set("verdict", verdict));
    });
    if (pay(player, price)) startFight(player.server, std::move(setup));
}

void onSweep(Player& player, const Value& request) {
    const MissionRow* mission = MissionEntryConf::getDataByIndex(request["id"].toInt());
    int times = request["times"].toInt();
    if (!mission || times < 1 || times > kMostSweeps) return player.notice("无法扫荡");
    if (campaignOf(player).starsOf(mission->index) < kAllStars) return player.notice("三星通关后才能扫荡");
    // Each ticket saves the energy of one sweep. Who can't pay them all gets as many as he can.
    const int64_t held = countOf(player.role, kSweepTicket);
    times = static_cast<int>(std::clamp<int64_t>(held + player.role.energy / mission->energy, 1, times));
    const int tickets = static_cast<int>(std::min<int64_t>(held, times));
    Goods price{.energy = mission->energy * (times - tickets)};
    if (tickets > 0) price.items = {{kSweepTicket, tickets}};
    if (refuse(player, objectionToPlaying(player, *mission, times, price))) return;
    Goods gains = rewardOf(player.role, *mission, false);
    int64_t expLeft = expTaken(player.role, gains.exp * times);
    if (!trade(player, price, rewardOf(player.role, *mission, false, times))) return;

    campaignOf(player).fought[mission->index] += times;
    Value result = Value::table({{"extraReward", Value::table()}});
    for (int sweep = 1; sweep <= times; ++sweep) {
        gains.exp = std::min(gains.exp, expLeft);
        expLeft -= gains.exp;
        result.set(std::to_string(sweep), describe(gains));
    }
    player.script("s2c_sweep_result", result);
    sendRows(player, {mission->index});
}

void onBuyTimes(Player& player, const Value& request) {
    const MissionRow* mission = MissionEntryConf::getDataByIndex(request["id"].toInt());
    Campaign& campaign = campaignOf(player);
    if (!mission || mission->times == 0 || valueAt(campaign.fought, mission->index) < mission->times)
        return player.notice("还有挑战次数，无需购买");
    const int bought = valueAt(campaign.bought, mission->index);
    if (refuseToSell(player, VIP_ELITE_RESET, bought) ||
        !pay(player, Goods::coin(g_COINS_COIN, ChapterConf::priceOfMoreTimes(bought))))
        return;
    ++campaign.bought[mission->index];
    campaign.fought.erase(mission->index);
    sendRows(player, {mission->index});
}

void onClaimBox(Player& player, const Value& request) {
    const Chapter* chapter = ChapterConf::getDataById(request["chap"].toInt());
    const int side = request["type"].toInt(), box = request["rwd"].toInt();
    const bool elite = side == g_MISSION_INDEX_ELITE;
    const int needed = chapter ? (elite ? chapter->eliteRewardCondition : chapter->rewardCondition).entry(box) : 0;
    if (needed == 0 || (!elite && side != g_MISSION_INDEX_NORMAL)) return player.notice("没有这个宝箱");
    Campaign& campaign = campaignOf(player);
    int& claimed = (elite ? campaign.eliteBoxes : campaign.normalBoxes)[chapter->id];
    if (claimed >> (box - 1) & 1) return player.notice("该宝箱已经领取");
    if (starsIn(campaign, *chapter, side) < needed) return player.notice("星数不足");
    const int gold = (elite ? chapter->eliteRewardContent : chapter->rewardContent).entry(box);
    if (!grant(player, Goods::coin(g_COINS_COIN, gold))) return;
    claimed |= 1 << (box - 1);
    player.script("s2c_MSStarRwd", Value::table({{"coin", gold}}));
    sendStars(player, *chapter);
}

Value describe(const FirstKill& kill) {
    return Value::table({{"jobid", kill.job}, {"name", kill.name}, {"level", kill.level}, {"rounds", kill.rounds}});
}

void onFirstKillList(Player& player, const Value& request) {
    const int mission = request["id"].toInt();
    const Value list = listOf(player.server.state<FirstKills>().kills, [&](const FirstKill& kill) {
        return kill.mission == mission ? describe(kill) : Value();
    });
    player.script("s2c_first_kill_list", Value::table({{"id", mission}, {"list", list}}));
}

void onFirstKillInfo(Player& player, const Value& request) {
    const FirstKill* kill = firstKillOf(player, request["id"].toInt(), request["jobid"].toInt());
    kill ? player.script("s2c_first_kill_info", describe(*kill)) : player.notice("还没有首杀记录");
}

void onVideo(Player& player, const Value& request) {
    const FirstKill* kill = firstKillOf(player, request["id"].toInt(), request["jobid"].maybeInt());
    kill ? playVideo(player, kill->video) : player.notice("还没有首杀记录");
}

// One who starts above level 1 has won the chapters that he has long outgrown, and had their boxes but for the last,
// which waits for the hidden boss.
void equipLateStarter(Role& role) {
    constexpr int kBoxesHad = 0b011;
    for (const Chapter& chapter : ChapterConf::data) {
        if (role.level <= kLevelsAChapter * (chapter.id + 1)) return;
        Campaign& campaign = role.state<Campaign>();
        for (const int id : chapter.team) campaign.stars[id] = kAllStars;
        campaign.normalBoxes[chapter.id] = kBoxesHad;
    }
}

}  // namespace

void registerMissions(Server& server) {
    server.roleCreated.connect(equipLateStarter);
    server.publish(sendHighestChapters);
    server.onQuery("sendMissionInfo", onChapterInfo);
    server.onScript("missionFight", onFight<&Chapter::team>);
    server.onScript("missionFightElite", onFight<&Chapter::elite>);
    server.onScript("missionFightHide", onFight<&Chapter::hide>);
    server.onScript("missionSweep", onSweep);
    server.onScript("missionBuyTimes", onBuyTimes);
    server.onScript("getMSStarRwd", onClaimBox);
    server.onScript("getFirstKillList", onFirstKillList);
    server.onScript("getFirstKillInfo", onFirstKillInfo);
    server.onScript("missionVideo", onVideo);
}

}  // namespace vuro::server
