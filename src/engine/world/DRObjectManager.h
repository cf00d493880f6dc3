#pragma once

#include "engine/world/KMBaseObject.h"

namespace vuro {

// The object layer of the scene, in map pixels. Other nodes may be added too: they sort with the objects.
class DRObjectManager final : public Node {
public:
    static DRObjectManager& getInstance();

    std::vector<KMBaseObject*> getAllBaseObjectList() const;  // in drawing order
    KMBaseObject* touchableAt(Vec2 mapPixel);                 // the topmost

    void visit(Renderer& renderer, const Transform& parentToWindow, Color tint) override;

private:
    void updateOrders();
};

}  // namespace vuro
