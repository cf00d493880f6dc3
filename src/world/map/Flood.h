#pragma once

#include "world/object/BaseObject.h"

namespace vuro {

// Puts the whole map under water as long as the object is there.
class Flood final : public ObjectComponent {
public:
    explicit Flood(BaseObject& object);

    void onDestroyed() override;

private:
    Weak<> water_;
};

}  // namespace vuro
