#pragma once

#include <string_view>

#include "engine/Input.h"
#include "engine/scene/Node.h"

// A player's eyes and hands, for scripts and tests. Input goes the same way as a real one and is taken next frame.
namespace vuro::Hands {

// The topmost visible node of that name, or path "a__b", whose middle lies in the window and isn't clipped away.
Node* findOnScreen(std::string_view nameOrPath);

void finger(InputEvent::Kind phase, Vec2 point);
void tap(Vec2 point);
void press(Key key);
void type(std::string_view text);  // replaces the text of the edit box that has the focus

}  // namespace vuro::Hands
