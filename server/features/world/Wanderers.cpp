// Monsters that roam, townsfolk who stroll, and the town's patrol. They walk only while someone has their map loaded.

#include <algorithm>

#include "base/Clock.h"
#include "base/Random.h"
#include "config/combat/MonsterEntryConf.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "engine/map/PathFinder.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"
#include "server/features/battle/Parties.h"
#include "server/features/world/Inhabitants.h"

namespace vuro::server {

namespace {

constexpr int64_t kFirstWandererOid = int64_t{1} << 41;
constexpr int kFirstTownsfolkId = 150001;
constexpr int kSpeedPercent = 55;
constexpr float kPixelsASecond = OBJECT_SPEED_DEFAULT * kSpeedPercent / 100.f;
constexpr int kTriesForATarget = 8;
constexpr float kShortestStroll = 4 * kCellPixels;
constexpr float kShortestRest = 2, kLongestRest = 7, kPatrolRest = 1.5f, kTalkRest = 8;  // seconds

struct Herd {
    int monsterId, count;
    Place home;
    int range;  // cells
};

constexpr Herd kHerds[] = {
    {10001, 3, {1002, {56, 30}}, 14},   {10002, 3, {1002, {36, 58}}, 14},  {10003, 2, {1002, {76, 108}}, 12},
    {10004, 2, {1002, {132, 64}}, 12},  {10009, 2, {1002, {166, 56}}, 12}, {10013, 2, {1002, {140, 26}}, 14},
    {10011, 1, {1002, {136, 110}}, 12}, {10012, 2, {2003, {58, 42}}, 14},  {10008, 2, {2003, {22, 76}}, 8},
    {10015, 2, {2003, {114, 24}}, 8},   {10020, 1, {2003, {80, 66}}, 10},  {10016, 2, {2003, {108, 84}}, 8},
};

struct Stroller {
    std::string_view name;
    int body;
    Place home;
    int range;
    std::string_view line;
};

// Strollers and the patrol keep clear of those who offer a service, so that a tap on these asks no question.
constexpr Stroller kStrollers[] = {
    {"货郎", 1000500, {1001, {184, 54}}, 8, "针头线脑，胭脂水粉——走过路过不要错过！"},
    {"卖花姑娘", 1000505, {1001, {176, 92}}, 8, "少侠，买枝花吧，早上刚摘的。"},
    {"二丫", 1000524, {1001, {88, 68}}, 8, "说好了捉迷藏，小虎子却站着不动，又耍赖！"},
    {"老秀才", 1000512, {1001, {56, 108}}, 8, "凤鸣岐山，圣主已出。好兆头，好兆头啊。"},
    {"芦花鸡", 1000224, {1001, {190, 40}}, 10, "咯咯哒！"},
    {"仙鹤", 1000217, {1001, {98, 54}}, 6, "（它歪着头打量了你一会儿。）"},
    {"店小二", 1000500, {1101, {60, 24}}, 8, "来嘞——客官稍坐，酒菜马上就到！"},
    {"朝歌百姓", 1000500, {1003, {140, 66}}, 18, "大王又要修鹿台了，这日子可怎么过。"},
    {"宫女", 1000505, {1003, {120, 76}}, 14, "娘娘差我出来采买，可不敢耽搁。"},
    {"行脚僧", 1000506, {1003, {132, 104}}, 14, "想回西岐？沿这条街往东，驿丞自会送你。"},
};

constexpr int kPatrolMap = 1001, kGuardBody = 1000503;
constexpr Cell kPatrolRoute[] = {{131, 88}, {104, 104}, {82, 102}, {82, 84}};
constexpr Cell kFormation[] = {{0, -2}, {-5, 2}, {5, 2}};

struct Wanderer {
    Inhabitant who;
    Place home;
    int range = 0, level = 0;
    std::string_view line;

    Vec2 start = centerOf(home.cell);
    Path path;
    double startedAt = 0, restsUntil = 0;

    Cell target() const { return cellAt(path.empty() ? start : path.back()); }
    Cell cellNow() const;
};

Cell Wanderer::cellNow() const {
    const double left = pathLength(start, path) - (Clock::monotonic() - startedAt) * kPixelsASecond;
    if (left <= 0) return target();
    Path done = path;
    shortenPath(start, done, static_cast<float>(left));
    return cellAt(done.empty() ? start : done.back());
}

// In a straight line, so that it can't stray far round an obstacle. Its own cell when there is no room.
Cell pickStroll(const Wanderer& wanderer) {
    const Vec2 from = centerOf(wanderer.target());
    const BlockGrid& blocks = blocksOf(wanderer.home.mapId);
    const auto near = [&](int cell) { return cell + Random::between(-wanderer.range, wanderer.range); };
    for (int tries = 0; tries < kTriesForATarget; ++tries) {
        const Vec2 to = centerOf({near(wanderer.home.cell.x), near(wanderer.home.cell.y)});
        if (pathLength(from, {&to, 1}) >= kShortestStroll && blocks.isLineFree(from, to)) return cellAt(to);
    }
    return wanderer.target();
}

Place placeOfGuard(size_t guard, size_t stop) {
    const Cell centre = kPatrolRoute[stop], offset = kFormation[guard];
    return freePlaceNear({kPatrolMap, {centre.x + offset.x, centre.y + offset.y}});
}

class Wanderers {
public:
    explicit Wanderers(Server& server) : world_(server.world) {}

    void list(const Player& player, Value& objects);
    void tick();
    void answer(Player& player, int64_t oid);
    void fight(Player& player, int64_t oid);

private:
    struct Population {
        std::vector<Wanderer> roamers, guards;
        size_t patrolStop = 0;
    };

    Population populate(int mapId);
    Inhabitant newTownsman(std::string_view name, int body);
    void march(Population& population);
    void walk(Wanderer& wanderer, Cell to, double rest);

    World& world_;
    std::map<int, Population> byMap_;  // from a map's first visit on
    int made_ = 0;
};

Inhabitant Wanderers::newTownsman(std::string_view name, int body) {
    ++made_;
    return {kFirstWandererOid + made_, OBJECT_NPC, kFirstTownsfolkId + made_, name, body};
}

Wanderers::Population Wanderers::populate(int mapId) {
    Population all;
    for (const Herd& herd : kHerds) {
        const MonsterRow* row = MonsterEntryConf::getDataById(herd.monsterId);
        for (int i = 0; row && herd.home.mapId == mapId && i < herd.count; ++i) {
            const Inhabitant monster{kFirstWandererOid + ++made_, OBJECT_MONSTER, row->id, row->name, row->shape};
            all.roamers.push_back({monster, freePlaceNear(herd.home), herd.range, row->level});
        }
    }
    for (const Stroller& one : kStrollers) {
        if (one.home.mapId != mapId) continue;
        all.roamers.push_back({newTownsman(one.name, one.body), freePlaceNear(one.home), one.range, 0, one.line});
    }
    for (Wanderer& roamer : all.roamers) {
        roamer.start = centerOf(pickStroll(roamer));
        roamer.restsUntil = Clock::monotonic() + Random::real(0, kShortestRest);
    }
    for (size_t guard = 0; mapId == kPatrolMap && guard < std::size(kFormation); ++guard) {
        all.guards.push_back({.who = newTownsman("巡逻卫兵", kGuardBody),
                              .home = placeOfGuard(guard, 0),
                              .line = "公务在身，闲人让路！"});
    }
    return all;
}

void Wanderers::list(const Player& player, Value& objects) {
    const int mapId = player.role.place.mapId;
    if (!byMap_.contains(mapId)) byMap_[mapId] = populate(mapId);
    for (const auto* group : {&byMap_[mapId].roamers, &byMap_[mapId].guards}) {
        for (const Wanderer& wanderer : *group) {
            const Cell cell = wanderer.cellNow(), target = wanderer.target();
            Value record = wanderer.who.objectRecord(cell);
            record.set(g_OBJ_SPEED, kSpeedPercent).set(g_OBJ_LEVEL, wanderer.level);
            if (cell != target) record.set(g_OBJ_EX, target.x).set(g_OBJ_EY, target.y);
            objects.append(std::move(record));
        }
    }
}

void Wanderers::tick() {
    const auto hasRested = [now = Clock::monotonic()](const Wanderer& one) { return now >= one.restsUntil; };
    for (auto& [mapId, population] : byMap_) {
        if (world_.watchersOf(mapId).empty()) continue;
        for (Wanderer& roamer : population.roamers) {
            if (!hasRested(roamer)) continue;
            const Cell to = pickStroll(roamer);  // first, so that chance repeats itself with every compiler
            walk(roamer, to, Random::real(kShortestRest, kLongestRest));
        }
        if (!population.guards.empty() && std::ranges::all_of(population.guards, hasRested)) march(population);
    }
}

void Wanderers::march(Population& population) {
    population.patrolStop = (population.patrolStop + 1) % std::size(kPatrolRoute);
    for (size_t guard = 0; guard < population.guards.size(); ++guard) {
        walk(population.guards[guard], placeOfGuard(guard, population.patrolStop).cell, kPatrolRest);
    }
}

// The clients find the same way by themselves.
void Wanderers::walk(Wanderer& wanderer, Cell to, double rest) {
    const Cell from = wanderer.cellNow();
    const bool stays = from == to && to == wanderer.target();
    wanderer.start = centerOf(from);
    wanderer.path = findPath(blocksOf(wanderer.home.mapId), wanderer.start, centerOf(to));
    wanderer.startedAt = Clock::monotonic();
    wanderer.restsUntil = wanderer.startedAt + pathLength(wanderer.start, wanderer.path) / kPixelsASecond + rest;
    if (stays) return;
    Value order = Value::table({{"oid", wanderer.who.oid}, {"x", from.x}, {"y", from.y}, {"ex", to.x}, {"ey", to.y}});
    if (from == to) order.set("wt", 1).set("p", 1);  // a placement, which ends the walk
    for (const Player* watcher : world_.watchersOf(wanderer.home.mapId)) watcher->send(S2C_WALKTO, order);
}

// A stroller stops for the talk; the patrol marches on.
void Wanderers::answer(Player& player, int64_t oid) {
    Population* population = findValue(byMap_, player.role.place.mapId);
    if (!population) return;
    for (Wanderer& roamer : population->roamers) {
        if (roamer.who.oid != oid || roamer.line.empty()) continue;
        walk(roamer, roamer.cellNow(), kTalkRest);
        say(player, roamer.who, roamer.line);
    }
    for (const Wanderer& guard : population->guards) {
        if (guard.who.oid == oid) say(player, guard.who, guard.line);
    }
}

// A monster brings as many of its kind as the player has companions in the field; a boss comes alone. It stays on the
// map for the next player.
void Wanderers::fight(Player& player, int64_t oid) {
    Population* population = findValue(byMap_, player.role.place.mapId);
    if (!population) return;
    for (Wanderer& roamer : population->roamers) {
        if (roamer.who.oid != oid || roamer.who.type != OBJECT_MONSTER) continue;
        const auto party = std::ranges::count_if(partyOf(player), &battle::Fighter::stands);
        walk(roamer, roamer.cellNow(), kTalkRest);
        fightMonsters(player, std::vector(monster(roamer.who.id).boss ? 1 : party, roamer.who.id));
    }
}

}  // namespace

void registerWanderers(Server& server) {
    auto& all = server.service<Wanderers>();
    server.world.listingObjects.connect([&all, &server](const Player& player, Value& objects) {
        if (server.options.inhabited) all.list(player, objects);
    });
    server.world.talkedTo.connect([&all](Player& player, int64_t oid) { all.answer(player, oid); });
    server.world.attacked.connect([&all](Player& player, int64_t oid) { all.fight(player, oid); });
    server.ticked.connect([&all] { all.tick(); });
}

}  // namespace vuro::server
