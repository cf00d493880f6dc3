#pragma once

#include "world/object/BaseObject.h"

namespace vuro {

class Features;

// What the base-shape record has told of an object. It is kept, not shown.
struct BaseShape final : ObjectComponent {
    explicit BaseShape(BaseObject&) {}

    std::string m_strName, m_strTitle;
    int mTitleId = 0;
    int64_t m_ulTitleColor = 0;
};

void updateOtherPlayerInfo(const Value& details);  // shows them in the target window
int64_t detailedPlayerOid();                       // whose they were; 0 when they didn't say

// The server's messages about objects on the map.
void registerObjectFrames(Features& features);

}  // namespace vuro
