#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "base/Value.h"

namespace vuro {

class Label;

struct ServerRecord {
    int zoneId = 0, serverId = 0;  // the keys of the list
    int s_id = 0;
    std::string s_name;
    int s_stat = 0;
    int s_badge = 0;
    int server_new_id = 0;  // the server that this one was merged into

    int svrRealId() const { return server_new_id > 0 ? server_new_id : s_id > 0 ? s_id : serverId; }
};

struct ZoneRecord {
    int zoneId = 0;
    std::string name;
    std::string url, url_bak;  // of the game-server login
    std::optional<int> lastServerId;
    std::map<int, ServerRecord> servers;
};

// The zones and servers of the last sign-in, and which of them is chosen.
struct ServerList {
    std::map<int, ZoneRecord> groupServerData;
    int selectGroupServer = 0;
    int selectId = -1;
    std::string selectName;
    int lastGroupServer = 0, lastServerId = 0;  // the default choice
    std::string serverUrl, serverUrlBak;
    std::map<int, std::string> server;  // of the chosen zone, by s_id
    std::map<int, int> state;

    void setAllServer(const Value& loginReply);
    // The account's last server, else the recommended one, else any. `remembered` counts when no zone is listed.
    void chooseDefault(const Value& loginReply, int remembered);
    void select(int zoneId, int serverId);
    void selectZone(int zoneId);  // with the server last played there
    void selectHost();            // in place of a merged server

    const ZoneRecord* getZoneInfo(int zoneId) const;
    const ServerRecord* getServerInfo(int serverId, int zoneId = 0) const;  // zone 0: in any
    int getRealServerId(int serverId, int zoneId = 0) const;

    // "" where there is none.
    static std::string_view state_icon_path(int serverState);
    static std::string_view state_icon_path2(int badge);
    static void setTextFieldState(Label& label, int serverState);
};

inline ServerList server_global;

}  // namespace vuro
