// Ways from map to map: doors, links, guided walks, cut-scenes, and the way out of an instance.

#include "config/world/maps/MapTeleportsConf.h"
#include "config/world/maps/NpcInfoConf.h"
#include "network/Protocol.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/battle/Fights.h"
#include "server/features/guild/Guilds.h"

namespace vuro::server {

namespace {

constexpr int kLastOpenMap = 1999, kFirstStoryMap = 2131, kLastStoryMap = 2133;
constexpr int kByDoor = 2, kByLink = 3;
constexpr int kDoorReach = 6;      // the client's 4, and the step that it may have moved a blocked cell aside
constexpr Cell kBesideNpc{6, -2};  // so that the player doesn't hide him

void goThroughDoor(World& world, Player& player, const Value& index) {
    if (index.toInt64() != mapIndexOf(player.role)) return;
    const auto [mapId, cell] = player.role.place;
    for (const DoorRow& door : MapTeleportsConf::getTeleportsData(mapId)) {
        if (!areNear(cell, {door.x, door.y}, kDoorReach)) continue;
        player.role.dir = door.pDre;
        return world.transfer(player, freePlaceNear({door.teleportTo, {door.px, door.py}}));
    }
    player.notice("这里没有传送点");
}

// An instance has an entrance of its own: an NPC, an activity.
bool isAdmitted(Player& player, int mapId) {
    if (isInstance(mapId) || !entranceOf(mapId)) return player.notice("无法前往该地图"), false;
    return mapId != kGuildMap || requireGuild(player);
}

void goToMap(World& world, Player& player, const Value& mapId) {
    if (isAdmitted(player, mapId.toInt())) world.transfer(player, *entranceOf(mapId.toInt()));
}

void onChangeMap(World& world, Player& player, const Value& request) {
    if (request["dir"].toInt() == kByDoor) goThroughDoor(world, player, request["index"]);
    if (request["dir"].toInt() == kByLink) goToMap(world, player, request["index"]);
}

void onTaskTransfer(World& world, Player& player, const Value& request) { goToMap(world, player, request["id"]); }

void onNpcTransfer(World& world, Player& player, const Value& request) {
    const NpcRow* npc = NpcInfoConf::getDataById(request["npcId"].toInt64());
    if (!npc) return player.notice("找不到这个人");
    if (!isAdmitted(player, npc->mapId)) return;
    world.transfer(player, freePlaceNear({npc->mapId, {npc->mapX + kBesideNpc.x, npc->mapY + kBesideNpc.y}}));
}

// Also while a map loads: a skipped cut-scene names its last place right after its first.
void onStoryPlace(World& world, Player& player, const Value& request) {
    if (isFighting(player)) return;
    const int mapId = request["mapindex"].toInt();
    const auto place = mapId <= kLastOpenMap || (mapId >= kFirstStoryMap && mapId <= kLastStoryMap)
                           ? reachablePlaceNear({mapId, {request["x"].toInt(), request["y"].toInt()}})
                           : std::nullopt;
    if (!place) return player.notice("无法前往该地图");
    world.transfer(player, *place);
}

void onLeaveInstance(World& world, Player& player, const Value&) {
    if (!isInstance(player.role.place.mapId)) return player.notice("你不在副本中");
    world.transfer(player, exitOf(player.role.place.mapId));
}

}  // namespace

void registerTravel(Server& server) {
    const auto inWorld = [&server](auto serve) { return std::bind_front(serve, std::ref(server.world)); };
    server.onFrame(C2S_CHANGEMAP, ifFree(inWorld(onChangeMap)));
    server.onScript("c2s_task_transfer", ifFree(inWorld(onTaskTransfer)));
    server.onScript("npcTransfer", ifFree(inWorld(onNpcTransfer)));
    server.onScript("L_C2S_M_1007", inWorld(onStoryPlace));
    server.onScript("c2s_instance_leave", ifFree(inWorld(onLeaveInstance)));
}

}  // namespace vuro::server
