#pragma once

#include "engine/widget/Label.h"

namespace vuro {

// A line under an object's feet, as a child of the object. On the map it is drawn after all that stands on the ground,
// so that no tree or roof in front hides it.
class NameLabel final : public Label {
public:
    NameLabel(const Node& object, std::string_view text, float fontSize);

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;
};

}  // namespace vuro
