#pragma once

#include <array>
#include <vector>

#include "engine/widget/Widget.h"

// The inside of the layout reader: sizing and placing. Pairs are indexed by axis, 0 for x and 1 for y.
namespace vuro::layout {

template <class T>
using Pair = std::array<T, 2>;
using Room = Pair<std::optional<float>>;  // nothing: as the content needs

struct Length {
    enum class Kind { Natural, Units, Share, Fill };
    Kind kind = Kind::Natural;
    float value = 0;
};

enum class Flow { Free, Row, Column, Grid };

struct Box {
    Ref<Widget> widget;

    // How it stands in its parent. Alignments are shares of the spare room, from the lower left.
    Pair<Length> length;
    std::optional<Pair<float>> at;
    std::optional<Vec2> position, anchor;
    Vec2 offset;

    // How its children stand in it.
    Flow flow = Flow::Free;
    Pair<float> align{}, gap{}, paddingLow{}, paddingHigh{};
    size_t columns = 1;
    std::vector<Box> children;
    std::vector<Box> parts;  // placed freely over the whole box

    std::optional<Room> sizedFor;
};

// Sizes and places the box, and all in it, as the only child of an area.
void arrange(Box& root, Size area);

}  // namespace vuro::layout
