// The guides of the tutorial that a role has finished.

#include "config/guide/GuideConf.h"
#include "server/Server.h"
#include "server/features/Session.h"

namespace vuro::server {

void registerGuides(Server& server) {
    server.onScript("c2s_guidelevel_add", [](Player& player, const Value& request) {
        if (const GuideRow* row = GuideConf::getGuideInfo(request["id"].toInt()))
            player.role.state<Unlocks>().finishedGuides.insert(row->guideid);
    });
}

}  // namespace vuro::server
