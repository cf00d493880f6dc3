// The functions that open as the role rises.

#include "config/guide/FunOpenTipsConf.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

// Each with the function that the player is told of at that level.
constexpr std::pair<int, int> kFunctions[] = {
    {g_OpenFunBB, g_OpenFunBB},       {g_OpenFunBB, g_OpenFunBYBX},     {g_OpenFunBB, g_OpenFunHJBX},
    {g_OpenFunSK, g_OpenFunSK},       {g_OpenFunSK, g_OpenFunJD},       {g_OpenFunXJ, g_OpenFunXJ},
    {g_OpenFunHD, g_OpenFunHD},       {g_OpenFunXJ, g_OpenFunXJJN},     {g_OpenFunXJ, g_OpenFunXJJJ},
    {g_OpenFunBP, g_OpenFunBP},       {g_OpenFunMOUNT, g_OpenFunMOUNT}, {g_OpenFunWING, g_OpenFunWING},
    {g_OpenFunFORGE, g_OpenFunFORGE},
};

Value openedSince(int levelBefore, const Role& role) {
    Value ids = Value::list();
    for (const auto& [toldOf, id] : kFunctions) {
        const int level = FunOpenTipsConf::levelOf(toldOf);
        if (levelBefore < level && level <= role.level) ids.append(id);
    }
    return ids;
}

}  // namespace

void registerGates(Server& server) {
    server.playerReady.connect([](Player& player) {
        player.script("S20", Value::table({{"list", openedSince(0, player.role)}}));
    });
    server.levelRose.connect([](Player& player, int before) {
        const Value opened = openedSince(before, player.role);
        for (const Value& id : opened.items()) player.script("S6", Value::table({{"id", id}}));
    });
}

}  // namespace vuro::server
