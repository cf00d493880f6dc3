#pragma once

#include <optional>
#include <string_view>

#include "engine/scene/Node.h"

// The marks that explain the peerless skills. `layer` is the fight's command layer, or null when there is none.
namespace vuro::ShowNodouble {

inline constexpr Node::Tag guidetipstag = 9002, movetag = 9003, fingertag = 9005;

enum class Arrow { Down, Left, Up, Right, LowerLeft, UpperLeft, UpperRight, LowerRight };

// With a side other than 0 the figure stands on the right. The text is old markup.
Ref<Node> CreateGuideTips(std::string_view text, int side = 0, std::optional<Arrow> arrow = {});
Node* ShowGuideTips(Node* layer, std::string_view text, Vec2 position, int side = 0, std::optional<Arrow> arrow = {});
void CloseGuideTips(Node* layer);  // and the finger beside it

void ShowGuideMove(Node* layer, const Node& widget);  // a finger that sweeps across it
void CloseGuideMove(Node* layer);

}  // namespace vuro::ShowNodouble
