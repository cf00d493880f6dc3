#pragma once

namespace vuro {

class Features;

void registerPets(Features& features);

}  // namespace vuro
