// Guilds and applicants without players, so that one player alone has company.
#include "config/combat/JobConf.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/guild/Roster.h"

namespace vuro::server {

namespace {

struct Plan {
    std::string_view name, notice;
    int level, members;
    bool leaderIsAway = false;  // long enough to be impeached
};

constexpr Plan kPlans[] = {
    {"玉虚宫", "顺天应人，扶周灭纣。凡我门下，每日祭天，不得懈怠。", 5, 64},
    {"碧游宫", "有教无类，万仙来朝。新人入帮，有问必答。", 3, 24},
    {"梅山七圣", "大碗喝酒，大块吃肉，有难同当！", 2, 12},
    {"渭水渔家", "帮主钓鱼去了，归期未定。", 1, 6, true},
};

constexpr std::string_view kFamilyNames[] = {"云", "柳", "萧", "慕容", "叶", "苏", "上官", "沈", "陆", "白", "南宫"};
constexpr std::string_view kGivenNames[] = {"无涯", "青岚", "听雪", "青崖", "若水", "惊鸿", "子衿",
                                            "问天", "疏影", "千山", "归尘", "流萤", "望舒"};
// Posts by place, the leader at place 0. The smallest plan has six members, so each guild fills
// them all; later places keep the default post.
constexpr int kFirstPosts[] = {GuildPosts::kLeader,     GuildPosts::kVice,  GuildPosts::kElder,
                               GuildPosts::kHallMaster, GuildPosts::kElite, GuildPosts::kElite};

// Takes the next id from the counter that members and applicants share, and derives name, level
// and job from its distance to kFirstStandIn. The counter must not lie below that, or the number
// wraps.
GuildMember newStandIn(Guilds& guilds) {
    const int64_t id = guilds.nextStandIn++;
    // Eleven family and thirteen given names share no factor, so 143 numbers in a row give
    // different names. Levels run from 30 to 79: number 3 gives 30 + 51 % 50 = 31.
    const auto number = static_cast<size_t>(id - GuildMember::kFirstStandIn);
    return {.id = id,
            .name = valueToString(kFamilyNames[number % std::size(kFamilyNames)],
                                  kGivenNames[number % std::size(kGivenNames)]),
            .level = static_cast<int>(30 + number * 17 % 50),
            .job = playedJob(static_cast<int>(number)),
            .lastSeen = wallSeconds(),
            .standInOnline = true};
}

void found(Guilds& guilds, int serverid, const Plan& plan) {
    const int64_t id = guilds.nextId++, now = wallSeconds();
    Guild& guild = guilds.byId[id] = {.id = id,
                                      .serverid = serverid,
                                      .name = std::string(plan.name),
                                      .notice = std::string(plan.notice),
                                      .level = plan.level,
                                      .exp = 600 * plan.level,
                                      .liveness = 900 * plan.level,
                                      .popularity = 20 * plan.members,
                                      .foundedAt = now - 30 * kDay};
    for (int place = 0; place < plan.members; ++place) {
        GuildMember& member = guild.members.emplace_back(newStandIn(guilds));
        // Replaces the level from newStandIn: a guild of level 5 goes from 80 at place 0 down to
        // 80 - 63 / 2 = 49 at place 63.
        member.level = 50 + 6 * plan.level - place / 2;
        // Places 2, 5, 8 and so on are away; for the leader the plan decides.
        const bool away = place == 0 ? plan.leaderIsAway : place % 3 == 2;
        if (place < std::ssize(kFirstPosts)) member.post = kFirstPosts[place];
        member.standInOnline = !away;
        member.lastSeen = now - (away ? 4 * kDay : 0) - 1700 * place;
        // Neither factor grows with the place, so the leader has given most: 80 * 64 * 3 = 15360
        // in the first plan, against 49 * 1 * 3 = 147 for its last member.
        member.total = member.level * (plan.members - place) * 3;
        member.contribution = member.total / 4;
        member.thisWeek = member.total / 10;
        member.weekStart = now;
        guild.note(GuildLogEntry::kJoined, {member.name});
    }
}

}  // namespace

void settleStandInGuilds(Server& server, int serverid) {
    Guilds& guilds = server.state<Guilds>();
    // The order matters: the insert marks the server as settled, so it must not run while the
    // option is off, or turning it on later would found nothing. A second call for a server stops
    // here.
    if (!server.options.inhabited || !guilds.settledServers.insert(serverid).second) return;
    for (const Plan& plan : kPlans) found(guilds, serverid, plan);
}

std::string_view standInGuild(size_t index) { return kPlans[index % std::size(kPlans)].name; }

void bringStandInApplicants(Server& server, Guild& guild) {
    constexpr int kApplicants = 4;
    if (!server.options.inhabited) return;
    for (int i = 0; i < kApplicants; ++i) guild.applicants.push_back(newStandIn(server.state<Guilds>()));
}

}  // namespace vuro::server
