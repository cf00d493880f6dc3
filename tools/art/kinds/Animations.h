#pragma once

#include "art/Job.h"
#include "art/paint/Picture.h"

// The formats are described where the client reads them, in src/engine/anim.
namespace vuro::art {

void makeAnimation(Job& job);  // and a .png beside it
void makeSkeleton(Job& job);   // and an .atlas and a .png

// The three files of a skeleton; `path` is the .json. `pieces` are the recipe's images, in their order.
void writeSkeleton(Job& job, const std::string& path, const Value& recipe, const std::vector<Picture>& pieces);

}  // namespace vuro::art
