#include "server/FeatureList.h"

namespace vuro::server {

// Each is the one public function of the file of that name in `features`.
using Feature = void(Server&);
Feature registerUnavailable, registerLogin, registerReports, registerSession, registerWalking, registerNumbers,
    registerQuestions, registerTravel, registerNpcs, registerWanderers;

void registerFeatures(Server& server) {
    registerUnavailable(server);  // first: a later handler of the same request replaces its own
    registerLogin(server);
    registerReports(server);
    registerSession(server);
    registerWalking(server);
    registerNumbers(server);
    registerQuestions(server);
    registerTravel(server);
    registerNpcs(server);
    registerWanderers(server);
}

}  // namespace vuro::server
