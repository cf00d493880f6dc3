#pragma once

namespace vuro {

class Features;

void registerTeaching(Features& features);

}  // namespace vuro
