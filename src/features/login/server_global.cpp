/*
 * Turns a login reply into the map of zones and servers and keeps the current choice in step with
 * it. setAllServer has to run before chooseDefault, which looks its candidates up in that map.
 * Both chooseDefault and selectZone end in select, which also refreshes the addresses, names and
 * states of the chosen zone. The lookups return pointers into groupServerData, so none may be kept
 * across the next setAllServer, which clears it.
 */
#include "features/login/server_global.h"

#include <algorithm>

#include "base/Find.h"
#include "base/Json.h"
#include "base/Random.h"
#include "engine/widget/Label.h"

namespace vuro {

namespace {

struct StateLook {
    int state;
    std::string_view word;
    Color color;
    std::string_view icon;
};

constexpr Color kGrey{128, 128, 128};
constexpr StateLook kStateLooks[] = {
    {0, "锁定", kGrey, "res/godui/login/icon_suoding.png"},
    {1, "流畅", {0, 255, 0}, "res/godui/login/icon_lv.png"},
    {2, "拥挤", {0, 0, 255}, "res/godui/login/icon_huang.png"},
    {3, "火爆", {255, 0, 0}, "res/godui/login/icon_hong.png"},
    {-1, "未开启", kGrey, "res/godui/login/icon_weikaiqi.png"},
    {-2, "维护中", kGrey, "res/godui/login/icon_weihu.png"},
};

// A state without a row gets an empty word, white and no icon, so callers need no check of their
// own.
StateLook lookOf(int state) {
    const auto* look = std::ranges::find(kStateLooks, state, &StateLook::state);
    return look == std::end(kStateLooks) ? StateLook{state, "", kWhite, ""} : *look;
}

// Entries that aren't tables or whose key isn't a number are skipped. The key becomes serverId,
// while s_id is a field of its own and may differ. lastServerId stays unset here; chooseDefault
// fills it in.
ZoneRecord readZone(int zoneId, const Value& zone) {
    ZoneRecord record{.zoneId = zoneId,
                      .name = zone["name"].toText(),
                      .url = zone["url"].toText(),
                      .url_bak = zone["url_bak"].toText()};
    for (const auto& [key, server] : zone["servers"].entries()) {
        if (!server.isTable() || !key.maybeInt()) continue;
        record.servers[key.toInt()] = {.zoneId = zoneId,
                                       .serverId = key.toInt(),
                                       .s_id = server["s_id"].toInt(),
                                       .s_name = server["s_name"].toText(),
                                       .s_stat = server["s_stat"].toInt(),
                                       .s_badge = server["s_badge"].toInt(),
                                       .server_new_id = server["server_new_id"].toInt()};
    }
    return record;
}

// The map must not be empty: there would be no entry to refer to. Both callers check that first.
template <class Map>
const Map::value_type& anyOf(const Map& map) {
    return *std::next(map.begin(), Random::between(0, static_cast<int>(map.size()) - 1));
}

}  // namespace

// A reply without a data table leaves the earlier list in place; one with a table replaces it
// completely, even when that table is empty.
void ServerList::setAllServer(const Value& loginReply) {
    if (!loginReply["data"].isTable()) return;
    groupServerData.clear();
    for (const auto& [key, zone] : loginReply["data"].entries()) {
        if (zone.isTable() && key.maybeInt()) groupServerData[key.toInt()] = readZone(key.toInt(), zone);
    }
}

void ServerList::chooseDefault(const Value& loginReply, int remembered) {
    Value last = loginReply["lastZoneSerId"];
    // The field may come as a table or as JSON text. Text that doesn't parse becomes an empty
    // value, so the choice falls through to the recommended server.
    if (last.isText()) last = parseJson(last.toText()).value_or(Value());
    for (auto& [zoneId, zone] : groupServerData) zone.lastServerId = last["zones"].get(zoneId).maybeInt();

    // The choice is noted in the zone as well, so that selectZone finds it later. The contains
    // check matters: operator[] alone would add an empty zone to the list.
    const auto take = [this](int zoneId, int serverId) {
        lastGroupServer = zoneId;
        lastServerId = serverId;
        if (groupServerData.contains(zoneId)) groupServerData[zoneId].lastServerId = serverId;
    };
    const int recommendedZone = loginReply["recommend_default_zone_id"].toInt();
    const int recommendedServer = loginReply["recommend_default_server_id"].toInt();
    // The last server is taken without looking it up, unlike the recommended one; the check at the
    // end of the function catches one that is no longer listed.
    if (last["last_zone"].toInt() > 0 && last["last_serverid"].toInt() > 0) {
        take(last["last_zone"].toInt(), last["last_serverid"].toInt());
    } else if (recommendedZone > 0 && getServerInfo(recommendedServer, recommendedZone)) {
        take(recommendedZone, recommendedServer);
    } else if (groupServerData.empty()) {
        take(1, remembered != 0 ? remembered : 1);
    } else {
        const auto& [zoneId, zone] = anyOf(groupServerData);
        lastGroupServer = zoneId;
        lastServerId = zone.servers.empty() ? 1 : anyOf(zone.servers).first;
    }

    select(lastGroupServer, lastServerId);
    // Falls back when the chosen server isn't in the list. Say the last choice was server 12 in
    // zone 5, which now holds 3 and 8: selectZone(5) doesn't find 12 and takes 3. If zone 5 were
    // gone too, the zone with the lowest id would be used.
    if (groupServerData.empty() || getServerInfo(selectId, selectGroupServer)) return;
    selectZone(getZoneInfo(selectGroupServer) ? selectGroupServer : groupServerData.begin()->first);
}

// The ids are set even if the zone isn't listed; the addresses and the two maps are refilled just
// for a listed one.
void ServerList::select(int zoneId, int serverId) {
    selectGroupServer = zoneId;
    selectId = serverId;
    if (const ZoneRecord* zone = getZoneInfo(zoneId)) {
        serverUrl = zone->url;
        serverUrlBak = zone->url_bak;
        server.clear();
        state.clear();
        for (const auto& [key, record] : zone->servers) {
            server[record.s_id] = record.s_name;
            state[record.s_id] = record.s_stat;
        }
    }
    const ServerRecord* chosen = getServerInfo(serverId, zoneId);
    // The map is keyed by s_id, the records by list key. The name is looked up by s_id first, then
    // by key, and is empty if neither matches.
    selectName = server.contains(serverId) ? server[serverId] : chosen ? chosen->s_name : "";
}

// An unknown zone changes nothing. A zone without servers keeps its last id, or 1; otherwise an id
// that isn't listed gives way to the lowest one.
void ServerList::selectZone(int zoneId) {
    const ZoneRecord* zone = getZoneInfo(zoneId);
    if (!zone) return;
    const int last = zone->lastServerId.value_or(1);
    select(zoneId, zone->servers.empty() || zone->servers.contains(last) ? last : zone->servers.begin()->first);
}

// Only the id changes: after server 12 was merged into 3, selectId becomes 3 while selectName
// still shows the name of 12.
void ServerList::selectHost() { selectId = getRealServerId(selectId, selectGroupServer); }

const ZoneRecord* ServerList::getZoneInfo(int zoneId) const { return findValue(groupServerData, zoneId); }

// Without a zone, the zones are searched in ascending order of id and the first that has the
// server wins.
const ServerRecord* ServerList::getServerInfo(int serverId, int zoneId) const {
    for (const auto& [id, zone] : groupServerData) {
        if ((zoneId <= 0 || id == zoneId) && zone.servers.contains(serverId)) return &zone.servers.at(serverId);
    }
    return nullptr;
}

// An unknown or unmerged server keeps its own id. The merge is followed one step, not along a
// chain.
int ServerList::getRealServerId(int serverId, int zoneId) const {
    const ServerRecord* record = getServerInfo(serverId, zoneId);
    return record && record->server_new_id > 0 ? record->server_new_id : serverId;
}

std::string_view ServerList::state_icon_path(int serverState) { return lookOf(serverState).icon; }

std::string_view ServerList::state_icon_path2(int badge) {
    return badge == 3 ? "res/godui/login/icon_tuijian.png" : badge == 4 ? "res/godui/login/icon_xinfu.png" : "";
}

void ServerList::setTextFieldState(Label& label, int serverState) {
    label.setText(lookOf(serverState).word);
    label.setColor(lookOf(serverState).color);
}

}  // namespace vuro
