#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Node.h"

// Buttons of which one is selected, told apart by their tags. Other nodes among them are left alone.
namespace vuro {

void selectTab(const std::vector<Node*>& buttons, Node::Tag chosen);

// A tap on another of the row's buttons selects it and calls `show` with its tag. Starts so with `first`.
void bindTabs(Node& row, int first, const std::function<void(int tag)>& show);

}  // namespace vuro
