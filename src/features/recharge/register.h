/*
 * Declares the call that adds the recharge windows to Features.
 */
#pragma once

namespace vuro {

class Features;

void registerRecharge(Features& features);

}  // namespace vuro
