// What the client tells about itself, and what it asks about its version.

#include "base/Json.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/net/ClientLog.h"

namespace vuro::server {

void registerReports(Server& server) {
    server.onPage("/push_log", [](const WebRequest& request) {
        logOfClient("journal " + toJson(request.fields));
        return WebReply::json(Value::table({{"code", 1}}));
    });
    server.onFrame(C2S_CLIENT_INFO, [](Player& player, const Value& device) {
        logOfClient(valueToString(player.role.name, " plays on ", toJson(device)));
    });

    server.onPage("/version", [&server](const WebRequest&) { return WebReply{server.options.clientVersion}; });
    server.onPage("/versionlist", [&server](const WebRequest&) {
        return WebReply::json(Value::table({{"state", 1}, {"maxVer", server.options.clientVersion}}));
    });
}

}  // namespace vuro::server
