#pragma once

namespace vuro {

class Features;

void registerPhotos(Features& features);

}  // namespace vuro
