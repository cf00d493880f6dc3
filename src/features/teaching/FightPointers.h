#pragma once

#include <string_view>

#include "engine/scene/Node.h"

// The tutorial's highlight in a fight.
namespace vuro::FightPointers {

Node* commandButton(Node::Tag tag);  // by its command code; null when the panel doesn't show it

void pointAtButton(Node& button, std::string_view message);
void pointAtFighter(int index, int side, std::string_view message = {});
void leaveButtons();
void leaveFighters();

}  // namespace vuro::FightPointers
