#pragma once

namespace vuro {

class Features;

void registerPay(Features& features);

}  // namespace vuro
