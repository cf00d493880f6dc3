#pragma once

namespace vuro {

class Features;

// The messages of windows that are placeholders: of shops, festivals, contests and what improves the role.
void registerRelay(Features& features);

void registerRelayRoutes(Features& features);
void registerShopMessages(Features& features);
void registerCrossServerMessages(Features& features);
void registerFestivalMessages(Features& features);
void registerContestMessages(Features& features);

}  // namespace vuro
