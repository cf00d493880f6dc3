#pragma once

#include "features/story/StageSet.h"

namespace vuro::stage {

// In the window.
Rect figureBox(const BaseObject& figure);  // from the feet to the crown
Rect headOf(const Rect& figureBox);
Rect speechBox(const BaseObject& figure);                        // without the pointer; empty when the figure is silent
bool pointsAcross(const BaseObject& speaker, const Rect& face);  // on the way from his words to him

// Moves what the speaker has just said to where it hides neither him nor, if there is room, any other head, and no
// farther away than that takes.
void placeSpeech(const BaseObject& speaker, const StageSet& set);

}  // namespace vuro::stage
