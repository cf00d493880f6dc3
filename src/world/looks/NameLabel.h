#pragma once

#include "engine/widget/Label.h"
#include "engine/world/WorldConstants.h"

namespace vuro {

// Between the bodies and the map's front decorations, wherever either stands.
inline constexpr int kNamesOrder = (KMZ_OBJECT_DEFZORDER + KMZ_OBJECTFRONT_ZORDER) / 2;

// A line under an object's feet, as a child of the object. On the map it is drawn after all that stands on the ground,
// so that no tree or roof in front hides it.
class NameLabel final : public Label {
public:
    NameLabel(const Node& object, std::string_view text, float fontSize);

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;
};

}  // namespace vuro
