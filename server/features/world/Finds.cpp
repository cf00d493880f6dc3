// Herbs, lost bundles and locked chests in the open country. Each player finds them for himself, and anew after a
// while; a chest once a day.

#include "config/guild/LifeSkillConf.h"
#include "core/constants/Objects.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Draw.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/guild/Guilds.h"
#include "server/features/items/Items.h"
#include "server/features/items/Prizes.h"
#include "server/features/world/Inhabitants.h"

namespace vuro::server {

namespace {

constexpr int64_t kFirstOid = (int64_t{1} << 41) + 2'000'000;
constexpr int kFirstId = 151001, kCountry = 1002, kKey = 4008;
constexpr int64_t kGrowsBackIn = 600;  // seconds

struct Kind {
    std::string_view name;
    int body;
    const char *order, *answer;  // "gather it", and "gathered"
    std::array<ItemAmount, 4> contents;
};

constexpr Kind kHerb{"草药", 1000520, "s2c_wdd_gt_sg", "c2s_wdd_gt_sg", {{{3101, 2}, {3101}, {3101}, {3011}}}};
constexpr Kind kBundle{"遗落的包袱", 1000521, "s2c_rsrc_gt", "c2s_rsrc_gt", {{{301, 3}, {302, 2}, {4004}, {5100}}}};

// The client offers a key, and answers when it has been bought.
constexpr Kind kChest{"铁锁宝箱", 1000522, "S59", "CBX_Open", {{{4005}, {609, 3}, {5101}, {3002}}}};

struct Find {
    const Kind& kind;
    Cell cell;
};

constexpr Find kFinds[] = {{kHerb, {60, 20}},  {kHerb, {70, 44}},   {kHerb, {82, 72}},    {kHerb, {120, 50}},
                           {kHerb, {150, 80}}, {kBundle, {62, 64}}, {kBundle, {110, 92}}, {kChest, {84, 90}}};

struct Taken {
    std::map<int64_t, int64_t> at;
    SAVED_AS("finds", at)
};

struct Gatherers {
    std::map<int64_t, int64_t> begun;  // the find that a character bends over
};

const Find* findOf(int64_t oid) {
    return oid >= kFirstOid && oid < kFirstOid + std::ssize(kFinds) ? &kFinds[oid - kFirstOid] : nullptr;
}

Place placeOf(const Find& find) { return freePlaceNear({kCountry, find.cell}); }

bool isThere(const Player& player, int64_t oid) {
    if (player.role.place.mapId != kCountry) return false;
    const int64_t* takenAt = findValue(player.role.state<Taken>().at, oid);
    if (!takenAt) return true;
    return &findOf(oid)->kind == &kChest ? hasCome(midnight(double(*takenAt), 1), kDay)
                                         : hasCome(*takenAt + kGrowsBackIn, kGrowsBackIn);
}

void list(const Player& player, Value& objects) {
    if (!player.server.options.inhabited) return;
    for (int i = 0; i < std::ssize(kFinds); ++i) {
        const Kind& kind = kFinds[i].kind;
        if (!isThere(player, kFirstOid + i)) continue;
        objects.append(Inhabitant{kFirstOid + i, OBJECT_NPC, kFirstId + i, kind.name, kind.body}.objectRecord(
            placeOf(kFinds[i]).cell));
    }
}

void finish(Player& player, int64_t oid) {
    auto& begun = player.server.service<Gatherers>().begun;
    const int64_t* own = findValue(begun, player.role.charid);
    if (!own || *own != oid || !isThere(player, oid)) return;
    begun.erase(player.role.charid);
    const Kind& kind = findOf(oid)->kind;
    Goods found{.items = {anyOf(kind.contents)}};
    if (&kind == &kHerb) found = found + gatheredBy(player.role, LifeSkillConf::kHerbGathering);
    if (!trade(player, &kind == &kChest ? Goods::item(kKey) : Goods(), found)) return;
    player.role.state<Taken>().at[oid] = wallSeconds();
    player.send(S2C_DELOBJECT, Value::table({{"1", oid}}));
}

void begin(Player& player, int64_t oid) {
    const Find* find = findOf(oid);
    if (!find || !isThere(player, oid)) return;
    player.server.service<Gatherers>().begun[player.role.charid] = oid;
    if (&find->kind != &kChest) return player.script(find->kind.order, Value::table({{"oid", oid}}));
    if (countOf(player.role, kKey) > 0) return finish(player, oid);
    player.notice("箱子上了锁，要用百宝钥匙才能打开");
    player.script(kChest.order, Value::table({{"1", kKey}, {"2", oid}, {"3", 1}}));
}

}  // namespace

void registerFinds(Server& server) {
    for (const Find& find : kFinds) mustBeOfUse(find.kind.contents);
    server.world.listingObjects.connect(list);
    server.world.talkedTo.connect(begin);
    for (const auto& [kind, field] : {std::pair(&kHerb, "oid"), {&kBundle, "oid"}, {&kChest, "p1"}}) {
        server.onScript(kind->answer,
                        [field](Player& player, const Value& answer) { finish(player, answer[field].toInt64()); });
    }
}

}  // namespace vuro::server
