#pragma once

#include <vector>

#include "engine/render/Snapshot.h"
#include "engine/scene/Node.h"

namespace vuro {

// What lies behind a window's mask is drawn only a few times a second, and kept as a picture in between. That holds as
// long as all there stays in its place: a scrolling map, or a window that comes or goes, is drawn in every frame.
class Backdrop {
public:
    // A node that covers the whole window. It counts while it hides much of what lies below, and stands on a layer: a
    // child of the scene that draws nothing but its own children.
    static void addMask(Node& mask);

    void draw(Renderer& renderer, Node& scene);
    // Whether the frame before, as it was drawn, still shows all that lies above the picture.
    bool isStill(Renderer& renderer, const Node& scene);

private:
    struct Place {
        int64_t node;
        Rect box;
        Color tint;
        bool operator==(const Place&) const = default;
    };

    bool isRecent() const;
    bool isSettled(const Node& scene, const Node& mask);

    std::vector<Place> places_;
    uint64_t settledSince_ = 0, takenIn_ = 0;  // frames
    Snapshot picture_;
};

}  // namespace vuro
