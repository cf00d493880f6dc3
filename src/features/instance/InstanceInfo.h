#pragma once

#include "base/Value.h"

namespace vuro {

// The play type of the present map: sets the home screen's layout, opens its tracker and closes those of others.
void s2c_instance_info(const Value& info);

}  // namespace vuro
