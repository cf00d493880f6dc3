#pragma once

#include "art/Job.h"

// The formats are described where the client reads them, in src/engine/anim.
namespace vuro::art {

void makeAnimation(Job& job);  // and a .png beside it
void makeSkeleton(Job& job);   // and an .atlas and a .png

}  // namespace vuro::art
