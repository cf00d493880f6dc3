#pragma once

namespace vuro {

class Features;

void registerPurchase(Features& features);

}  // namespace vuro
