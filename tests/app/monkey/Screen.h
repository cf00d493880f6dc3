#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Node.h"

namespace vuro::monkey {

struct Target {
    enum class Kind { Control, List, Field, Backdrop, Figure };

    Kind kind = Kind::Control;
    std::string name, path;  // the path is the same for all rows of a list
    Vec2 point;
    std::string label;
};

// What a finger can reach at this moment: not hidden, clipped, disabled or under something that swallows the touch.
class Screen {
public:
    Screen();

    const std::vector<Target>& targets() const { return targets_; }  // topmost first
    const Target* find(std::string_view name) const;
    bool isGroundFree() const;  // the map, or the field of a fight, lies open

private:
    void collect(Node& node, Rect room, const std::string& path);
    void addFigures();
    void cover(Rect box);
    bool isCovered(Vec2 point) const;

    std::vector<Target> targets_;
    std::vector<Rect> covers_;
};

Vec2 pointOf(const Node& figure);

}  // namespace vuro::monkey
