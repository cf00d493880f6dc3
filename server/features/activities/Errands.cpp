// Activities that are one fight a run: those that NPCs hand out, and the phantoms of the open country.
#include "server/features/activities/Errands.h"

#include "config/Table.h"
#include "config/activities/ActivityConf.h"
#include "core/constants/Activities.h"
#include "core/constants/Objects.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Npcs.h"
#include "server/features/activities/Calendar.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/guild/Guilds.h"
#include "server/features/team/Teams.h"

namespace vuro::server {

namespace {

constexpr int kPhantomHunt = 1009, kPhantom = 10012, kPhantomBody = 1000216;
constexpr int kFirstCurrencyItem = 10000, kContributionAPoint = 4;
constexpr int64_t kFirstPhantomOid = (int64_t{1} << 41) + 1'009'000;
constexpr int kPhantomMaps[] = {1005, 1011};
constexpr Cell kPhantomOffsets[] = {{-16, 6}, {18, -8}, {4, 14}};  // from the map's entrance

struct Errand {
    int id;  // of the activity
    SmallList<int, 3> monsters;
};

constexpr Errand kErrands[] = {{kTownErrands, {10002, 10001}},
                               {kPhantomHunt, {kPhantom, 10008}},
                               {kSwordArray, {10015, 10016, 10012}},
                               {kOutlawHunt, {10004, 10005}},
                               {kWinePool, {10013, 10013, 10010}},
                               {kOtherRealm, {10018, 10014, 10015}},
                               {kGeneralsGauntlet, {10016, 10007, 10005}},
                               {kGuildBandits, {10004, 10004, 10005}}};
static_assert(Table::isSorted(kErrands));

void finishErrand(Player& player, int id) {
    const ActivityRow& row = *ActivityConf::getDataById(id);
    if (player.role.level < row.level || timesLeft(player.role, id) == 0) return;
    if (row.factionFlag == 1 && !guildOf(player.server, player.role)) return;
    if (!grant(player, rewardForRuns(player.role, id, 1))) return;
    countActivity(player, id);
    if (row.factionFlag == 1)
        earnForGuild(player, kContributionAPoint * row.perHyValue, kContributionAPoint * row.perHyValue);
    player.notice(valueToString("完成", row.name, "（", timesDone(player.role, id), "/", row.totalCnt, "）"));
}

// Followers help in any fight, but share only in what is meant for teams.
std::vector<int64_t> sharersOf(Player& player, const ActivityRow& row) {
    std::vector charids{player.role.charid};
    if (row.teamType == teamType_danRen) return charids;
    for (const Player* follower : followersOf(player)) charids.push_back(follower->role.charid);
    return charids;
}

bool meetsPhantoms(const Player& player) {
    return player.server.options.inhabited && std::ranges::count(kPhantomMaps, player.role.place.mapId) > 0 &&
           player.role.level >= ActivityConf::getDataById(kPhantomHunt)->level;
}

void listPhantoms(const Player& player, Value& objects) {
    if (!meetsPhantoms(player)) return;
    const Place entrance = entranceOf(player.role.place.mapId).value_or(player.role.place);
    for (int64_t oid = kFirstPhantomOid; const Cell offset : kPhantomOffsets) {
        const Place place = freePlaceNear({entrance.mapId, {entrance.cell.x + offset.x, entrance.cell.y + offset.y}});
        objects.append(Inhabitant{oid++, OBJECT_MONSTER, kPhantom, "幻魔", kPhantomBody}.objectRecord(place.cell));
    }
}

void fightPhantom(Player& player, int64_t oid) {
    if (oid >= kFirstPhantomOid && oid < kFirstPhantomOid + std::ssize(kPhantomOffsets) && meetsPhantoms(player))
        startErrand(player, kPhantomHunt);
}

}  // namespace

void startErrand(Player& player, int activityId) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    if (!requireActivity(player, activityId) || (row.factionFlag == 1 && !requireGuild(player))) return;
    if (timesLeft(player.role, activityId) == 0) return player.notice("今天的次数已经用完了");
    std::vector<battle::Fighter> foes;
    for (const int id : Table::find(kErrands, activityId)->monsters) foes.push_back(monster(id, player.role.level / 2));
    const auto ended = [&server = player.server, sharers = sharersOf(player, row),
                        activityId](const FightOutcome& outcome) {
        for (const int64_t charid : sharers) {
            if (Player* winner = server.world.find(charid); winner && outcome.wonBy(charid))
                finishErrand(*winner, activityId);
        }
    };
    startFight(player.server, {.sides = {partyOf(player), std::move(foes)}, .ended = ended});
}

Goods rewardForRuns(const Role& role, int activityId, int runs) {
    const ActivityRow& row = *ActivityConf::getDataById(activityId);
    const int64_t points = int64_t{std::max(row.perHyValue, 1)} * runs;
    Goods reward =
        Goods::coin(g_COINS_MONEY, points * (200 + 10 * role.level)) + Goods{.exp = points * 30 * role.level};
    if (runs < timesLeft(role, activityId)) return reward;
    for (const int itemId : row.reward) {
        if (itemId < kFirstCurrencyItem) reward.items.push_back({itemId});
    }
    return reward;
}

void registerErrands(Server& server) {
    for (const Errand& errand : kErrands) offerActivity(server, errand.id);
    server.world.listingObjects.connect(listPhantoms);
    server.world.attacked.connect(fightPhantom);
}

}  // namespace vuro::server
