/*
 * Turns a role into its saved table and back; the plain fields share one list for both directions,
 * while coins and feature states are handled apart.
 */
#include "server/Role.h"

namespace vuro::server {

void savedFields(Fields& field, Role& role) {
    Cell& cell = role.place.cell;
    // Names and arguments are matched by position, so both lists must change together.
    field.all("charid, username, serverid, name, job, sex, head, createTime, map, x, y, dir, level, exp, energy, vip",
              role.charid, role.username, role.serverid, role.name, role.job, role.sex, role.head, role.createTime,
              role.place.mapId, cell.x, cell.y, role.dir, role.level, role.exp, role.energy, role.vip);
}

Value Role::saved() const { return toSaved(*this).set("coins", toSaved(coins)).set("data", states.saved()); }

Role Role::restored(const Value& saved) {
    Role role = loaded<Role>(saved);
    // A coin kind that the save lacks keeps its starting amount.
    for (const auto& [kind, amount] : saved["coins"].entries()) role.coins[kind.toInt()] = amount.toInt64();
    role.states.restore(saved["data"]);
    return role;
}

}  // namespace vuro::server
