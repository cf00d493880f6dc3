#pragma once

namespace vuro {

class Features;

void registerActivities(Features& features);

}  // namespace vuro
