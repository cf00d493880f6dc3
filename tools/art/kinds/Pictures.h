#pragma once

#include "art/Job.h"

namespace vuro::art {

void makePicture(Job& job);
void makeTiles(Job& job);  // a map's background: "sky.jpg" becomes "sky_000.jpg" …

// These write their description and, beside it, a .png of the same name.
void makeFont(Job& job);
void makeSheet(Job& job);

}  // namespace vuro::art
