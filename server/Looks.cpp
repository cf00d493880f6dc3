/*
 * Builds the table of what a role's figure wears, starting from the weapon's body of its job and
 * letting the server's dressing change it, and shows it to the player and the onlookers.
 */
#include "server/Looks.h"

#include "core/constants/Objects.h"
#include "network/Protocol.h"
#include "server/Server.h"

namespace vuro::server {

Value Looks::record() const {
    return Value::table({{"wbody", wbody}, {"w", w}, {"wq", wq}, {"hc", hc}, {"cc", cc}, {"sc", sc}, {"ck", ck}});
}

Looks looksOf(const Server& server, const Role& role) {
    Looks looks{.wbody = 1'000'000 + g_DEFAULT_FEATURE_WEAPON_DATA(role.job)};
    server.dressing(role, looks);
    return looks;
}

void sendLooks(const Player& player) {
    const Value looks = looksOf(player.server, player.role).record();
    player.show(S2C_FEATURE, Value::table({{"oid", player.role.oid()}, {"feature", looks}}));
}

}  // namespace vuro::server
