#pragma once

namespace vuro {

class Features;

void registerBag(Features& features);

// Its parts.
void registerItemMessages(Features& features);
void registerEquipMessages(Features& features);

}  // namespace vuro
