// A flying mount: the role rides it, takes off under the open sky, and lands where he can stand. Those who
// follow him in his team rise and sink with him.

#include "config/world/MountConf.h"
#include "config/world/maps/MapInfoConf.h"
#include "core/constants/Functions.h"
#include "core/constants/ObjectKeys.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Outings.h"
#include "server/features/battle/Fights.h"
#include "server/features/team/Rides.h"
#include "server/features/team/Roster.h"

namespace vuro::server {

namespace {

constexpr int kCrane = 201, kShowsMount = 1;

struct Flight {
    bool flying = false;
    SAVED_AS("flight", flying)
};

bool ridesFlyingMount(const Role& role) {
    const MountRow* row = MountConf::getDataById(mountOf(role));
    return row && row->flies();
}

void setFlying(Player& player, bool flying) {
    player.role.state<Flight>().flying = flying;
    const Value record = Value::table({{"oid", player.role.oid()}, {"fly", flying ? 1 : 0}});
    player.show(S2C_SCRIPT_DEAL, Value::table({{"fn", "s2c_mount_fly_ref"}, {"data", record}}));
}

// Whoever has lost his mount, his leader or the open sky comes down where he can walk on, however far from the shore.
void settle(Player& player) {
    const Role& guide = followsLeader(player) ? teamOf(player)->leader().role : player.role;
    const bool flies =
        guide.state<Flight>().flying && ridesFlyingMount(guide) && MapInfoConf::hasOpenSky(player.role.place.mapId);
    if (!isFree(player) || flies == player.role.state<Flight>().flying) return;
    if (!flies && !isInstance(player.role.place.mapId))
        player.server.world.transfer(player, reachablePlaceNear(player.role.place).value_or(player.role.place));
    setFlying(player, flies);
}

void onFly(Player& player, const Value& request) {
    const Flight& flight = player.role.state<Flight>();
    const bool up = request["fly"].toInt() == 1;
    if (!isFree(player) || up == flight.flying || followsLeader(player)) return;
    const Place below{player.role.place.mapId, {request["x"].toInt(-1), request["y"].toInt(-1)}};
    if (up && !ridesFlyingMount(player.role)) return player.notice("骑上飞行坐骑才能起飞");
    if (up && !MapInfoConf::hasOpenSky(below.mapId)) return player.notice("这里不能飞行");
    if (!up && blocksOf(below.mapId).isBlocked(below.cell)) return player.notice("这里无法降落");
    if (!up) player.server.world.transfer(player, below);  // he may have flown on since he asked
    setFlying(player, up);
}

}  // namespace

void toggleFlyingMount(Player& player) {
    if (player.role.level < g_MOUNTFLY_OPENLV)
        return player.notice(valueToString("主角达到", g_MOUNTFLY_OPENLV, "级才开放飞行坐骑"));
    if (player.role.state<Flight>().flying) return player.notice("请先降落");
    const bool returns = mountOf(player.role) == kCrane;
    if (!returns && mountOf(player.role) != 0) return player.notice("请先归还现在的坐骑");
    setMount(player, returns ? 0 : kCrane);
    player.notice(returns ? "你把云中鹤交还给了周管家" : "骑上了云中鹤，可以起飞了");
}

void registerFlying(Server& server) {
    server.onScript("c2s_mount_fly", onFly);
    server.playerReady.connect([](Player& player) {
        if (ridesFlyingMount(player.role)) setMount(player, mountOf(player.role));
    });
    server.ticked.connect([&world = server.world] {
        for (Player* player : world.players()) settle(*player);
    });
    server.dressing.connect([](const Role& role, Looks& looks) {
        if (mountOf(role) != 0) looks.sc = kShowsMount;
    });
    server.describingObject.connect([](const Role& role, Value& record) {
        if (role.state<Flight>().flying) record.set(g_OBJ_FLY, 1);
    });
    server.describingLogin.connect(
        [](const Role& role, Value& record) { record.set("fly", role.state<Flight>().flying ? 1 : 0); });
}

}  // namespace vuro::server
