#include "server/Server.h"

namespace vuro::server {

void registerSquads(Server&);
void registerCampWar(Server&);
void registerArena(Server&);
void registerConvoy(Server&);
void registerInnerDemons(Server&);
void registerSchoolChallenge(Server&);
void registerDemonHunt(Server&);

void registerContests(Server& server) {
    registerSquads(server);
    registerCampWar(server);
    registerArena(server);
    registerConvoy(server);
    registerInnerDemons(server);
    registerSchoolChallenge(server);
    registerDemonHunt(server);
}

}  // namespace vuro::server
