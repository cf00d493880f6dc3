// The functions that open as the role rises.

#include "core/constants/Functions.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr std::pair<int, int> kFunctionsByLevel[] = {
    {7, g_OpenFunBB},     {7, g_OpenFunBYBX},  {7, g_OpenFunHJBX},   {10, g_OpenFunSK},   {10, g_OpenFunJD},
    {16, g_OpenFunXJ},    {16, g_OpenFunHD},   {16, g_OpenFunXJJN},  {16, g_OpenFunXJJJ}, {20, g_OpenFunBP},
    {25, g_OpenFunMOUNT}, {30, g_OpenFunWING}, {40, g_OpenFunFORGE},
};

Value openedSince(int levelBefore, const Role& role) {
    Value ids = Value::list();
    for (const auto& [level, id] : kFunctionsByLevel) {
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
