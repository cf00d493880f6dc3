#pragma once

#include <vector>

#include "engine/scene/Node.h"

namespace vuro {

// The painting behind the login's pages, with drifting mist and falling petals. All of it moves by the clock alone, so
// that it goes on without a jump when one page gives way to the next.
class Landscape final : public Node {
public:
    explicit Landscape(Size window);

private:
    void update(double delta) override;

    Node* painting_;
    std::vector<Node*> mists_, petals_;
};

}  // namespace vuro
