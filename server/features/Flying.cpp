// A flying mount: the role rides it, takes off under the open sky, and lands where he can stand.

#include "core/constants/Functions.h"
#include "core/constants/ObjectKeys.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/Outings.h"
#include "server/features/battle/Fights.h"

namespace vuro::server {

namespace {

constexpr int kCrane = 201, kShowsMount = 1;
constexpr int kInn = 1101, kFirstClosedMap = 2002, kFirstStoryMap = 2131, kLastStoryMap = 2133;

struct Flight {
    static constexpr char kSavedAs[] = "flight";
    int mount = 0;
    bool flying = false;
    SAVED_FIELDS(mount, flying)
};

bool hasOpenSky(int mapId) {
    return mapId != kInn && (mapId < kFirstClosedMap || (mapId >= kFirstStoryMap && mapId <= kLastStoryMap));
}

void showMount(Player& player) {
    const Value record = Value::table({{"oid", player.role.oid()}, {"mount", player.role.state<Flight>().mount}});
    player.show(S2C_SCRIPT_DEAL, Value::table({{"fn", "s2c_mount_update_ref"}, {"data", record}}));
}

void setFlying(Player& player, bool flying) {
    player.role.state<Flight>().flying = flying;
    const Value record = Value::table({{"oid", player.role.oid()}, {"fly", flying ? 1 : 0}});
    player.show(S2C_SCRIPT_DEAL, Value::table({{"fn", "s2c_mount_fly_ref"}, {"data", record}}));
}

void onFly(Player& player, const Value& request) {
    const Flight& flight = player.role.state<Flight>();
    const bool up = request["fly"].toInt() == 1;
    if (!player.watching || isFighting(player) || up == flight.flying) return;
    const Place below{player.role.place.mapId, {request["x"].toInt(-1), request["y"].toInt(-1)}};
    if (up && flight.mount == 0) return player.notice("骑上飞行坐骑才能起飞");
    if (up && !hasOpenSky(below.mapId)) return player.notice("这里不能飞行");
    if (!up && blocksOf(below.mapId).isBlocked(below.cell)) return player.notice("这里无法降落");
    if (!up) player.server.world.transfer(player, below);  // he may have flown on since he asked
    setFlying(player, up);
}

}  // namespace

void toggleFlyingMount(Player& player) {
    Flight& flight = player.role.state<Flight>();
    if (player.role.level < g_MOUNTFLY_OPENLV)
        return player.notice(valueToString("主角达到", g_MOUNTFLY_OPENLV, "级才开放飞行坐骑"));
    if (flight.flying) return player.notice("请先降落");
    flight.mount = flight.mount == 0 ? kCrane : 0;
    sendLooks(player);
    showMount(player);
    player.notice(flight.mount == 0 ? "你把云中鹤交还给了周管家" : "骑上了云中鹤，可以起飞了");
}

void registerFlying(Server& server) {
    server.onScript("c2s_mount_fly", onFly);
    server.playerReady.connect([](Player& player) {
        if (player.role.state<Flight>().mount != 0) showMount(player);
    });
    server.world.arrived.connect([](Player& player) {
        if (player.role.state<Flight>().flying && !hasOpenSky(player.role.place.mapId)) setFlying(player, false);
    });
    server.dressing.connect([](const Role& role, Looks& looks) {
        if (role.state<Flight>().mount != 0) looks.sc = kShowsMount;
    });
    server.describingObject.connect([](const Role& role, Value& record) {
        const Flight& flight = role.state<Flight>();
        if (flight.mount != 0) record.set(g_OBJ_MOUNT, flight.mount).set(g_OBJ_FLY, flight.flying ? 1 : 0);
    });
    server.describingLogin.connect(
        [](const Role& role, Value& record) { record.set("fly", role.state<Flight>().flying ? 1 : 0); });
}

}  // namespace vuro::server
