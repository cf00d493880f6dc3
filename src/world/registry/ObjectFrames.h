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
bool isInspected(int64_t oid);                     // do they fill the window on top?

// The server's messages about objects on the map.
void registerObjectFrames(Features& features);

}  // namespace vuro
