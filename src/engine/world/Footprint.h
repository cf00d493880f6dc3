#pragma once

#include "engine/map/BlockGrid.h"
#include "engine/scene/Node.h"

namespace vuro {

// The cells under a thing on the map, as a child of its object. It is drawn in its tint, and can block them.
class Footprint final : public Node {
public:
    // Both corners belong to it, and count from the object's cell.
    Footprint(Cell lowerLeft, Cell upperRight) : lowerLeft_(lowerLeft), upperRight_(upperRight) {}
    ~Footprint() override { DelObjectBlock(); }

    void AddObjectBlock();  // where it stands now, until it is told otherwise or removed
    void DelObjectBlock();
    bool CheckBlockInfo() const;                       // nothing else blocks its cells
    void setBlockLevel(int level) { level_ = level; }  // 1: other footprints don't count

private:
    void draw(Renderer& renderer, const Transform& toWindow, Color tint) override;
    void onRemoved() override { DelObjectBlock(); }
    std::vector<Cell> cells() const;

    Cell lowerLeft_, upperRight_;
    std::vector<Cell> blocked_;
    int level_ = 0;
};

}  // namespace vuro
