#pragma once

namespace vuro {

class Features;

// Cut-scenes, and the video page that they can open.
void registerStories(Features& features);

}  // namespace vuro
