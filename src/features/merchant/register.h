#pragma once

namespace vuro {

class Features;

void registerMerchants(Features& features);

}  // namespace vuro
