#include "server/Role.h"

namespace vuro::server {

Value Role::saved() const {
    return Value::table({{"charid", charid},
                         {"username", username},
                         {"serverid", serverid},
                         {"name", name},
                         {"job", job},
                         {"sex", sex},
                         {"head", head},
                         {"createTime", createTime},
                         {"map", place.mapId},
                         {"x", place.cell.x},
                         {"y", place.cell.y},
                         {"dir", dir},
                         {"level", level},
                         {"exp", exp},
                         {"energy", energy},
                         {"vip", vip},
                         {"coins", toSaved(coins)},
                         {"data", states.saved()}});
}

Role Role::restored(const Value& saved) {
    Role role{.charid = saved["charid"].toInt64(),
              .username = saved["username"].toText(),
              .serverid = saved["serverid"].toInt(),
              .name = saved["name"].toText(),
              .job = saved["job"].toInt(),
              .sex = saved["sex"].toInt(),
              .head = saved["head"].toInt(),
              .createTime = saved["createTime"].toInt64(),
              .place = {saved["map"].toInt(), {saved["x"].toInt(), saved["y"].toInt()}},
              .dir = saved["dir"].toInt(),
              .level = saved["level"].toInt(),
              .exp = saved["exp"].toInt64(),
              .energy = saved["energy"].toInt(),
              .vip = saved["vip"].toInt()};
    role.states.restore(saved["data"]);
    for (const auto& [kind, amount] : saved["coins"].entries()) role.coins[kind.toInt()] = amount.toInt64();
    return role;
}

}  // namespace vuro::server
