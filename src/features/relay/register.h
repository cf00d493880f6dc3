#pragma once

namespace vuro {

class Features;

// The messages of shops, festivals and contests whose windows are placeholders.
void registerRelay(Features& features);

void registerRelayRoutes(Features& features);
void registerShopMessages(Features& features);
void registerCrossServerMessages(Features& features);
void registerFestivalMessages(Features& features);
void registerContestMessages(Features& features);

}  // namespace vuro
