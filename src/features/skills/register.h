#pragma once

namespace vuro {

class Features;

void registerSkills(Features& features);

}  // namespace vuro
