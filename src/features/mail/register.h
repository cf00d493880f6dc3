#pragma once

namespace vuro {

class Features;

void registerMail(Features& features);

}  // namespace vuro
