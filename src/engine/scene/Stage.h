#pragma once

#include <cstddef>
#include <cstdint>

namespace vuro {

class Node;
struct InputEvent;

// The frame loop's side of the nodes.
class Stage {
public:
    static void beginFrame();
    static uint64_t frame();

    // The frames of the running game may show costly things as they were a few frames ago; other pictures are exact.
    static inline bool drawsExactly = true;

    static void setInScene(Node& root, bool inScene);
    static void advanceNodes(double delta);  // actions and updates
    static bool offerInput(Node& node, const InputEvent& event);
    static void freeRetiredNodes();

    struct Attachments {
        size_t touchListeners = 0, subscriptions = 0, actions = 0;
        bool swallowsEveryTouch = false;
    };
    static Attachments attachmentsOf(const Node& node);
    static size_t livingNodes();  // in the scene or not
};

}  // namespace vuro
