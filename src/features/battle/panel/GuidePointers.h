#pragma once

#include <string_view>

#include "engine/scene/Node.h"

// The tutorial draws these; the command interface says where.
namespace vuro {

// A pulsing frame of the target's size, with a finger and the text, as a child of `parent`.
Node& addGuideEffect(Node& parent, const Node& target, std::string_view text, Node::Tag tag);

void highlightSkillCell(Node& cell, std::string_view text);

}  // namespace vuro
