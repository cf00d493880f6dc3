#pragma once

#include "art/Job.h"

namespace vuro::art {

void makePicture(Job& job);

// These write their description and, beside it, a .png of the same name.
void makeFont(Job& job);
void makeSheet(Job& job);

}  // namespace vuro::art
