#pragma once

#include <cstdint>

namespace vuro::EquipGuide {

void ShowByOid(int64_t oid);  // wears that piece of the bag at once, and brings the quick-use pop-up back

}  // namespace vuro::EquipGuide
