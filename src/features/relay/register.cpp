#include "features/relay/register.h"

namespace vuro {

void registerRelay(Features& features) {
    registerRelayRoutes(features);
    registerShopMessages(features);
    registerCrossServerMessages(features);
    registerFestivalMessages(features);
    registerContestMessages(features);
}

}  // namespace vuro
