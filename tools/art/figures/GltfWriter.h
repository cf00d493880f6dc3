#pragma once

#include <string>

#include "art/figures/Figure.h"
#include "art/figures/Motions.h"

// Binary glTF.
namespace vuro::art {

struct MeshNames {
    std::string body, bodyTexture, faceTexture;  // the textures are files beside the model
};

std::string modelFile(const Figure& figure, const MeshNames& names);
std::string clipFile(const Figure& figure, const Motion& motion);

}  // namespace vuro::art
