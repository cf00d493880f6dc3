#pragma once

#include "engine/widget/Label.h"
#include "engine/world/WorldConstants.h"

namespace vuro {

// A line under an object's feet, as a child of the object. On the map it is drawn after all that stands on the ground,
// so that no tree or roof in front hides it.
class NameLabel final : public Label {
public:
    NameLabel(const Node& object, std::string_view text, float fontSize);

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;

    bool isAtRest = false;
    float lowered = 0;  // in the window, below the names of others

private:
    Vec2 drawnAt_;
};

// Over all that a night darkens, or back in their own place.
inline constexpr int kNightOrder = KMZ_SPECIALUI_ZORDER - 2;
void raiseNames(bool overNight);

}  // namespace vuro
