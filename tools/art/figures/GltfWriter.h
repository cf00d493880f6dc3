#pragma once

#include <string>

#include "art/figures/Figure.h"
#include "art/figures/Motions.h"

// Binary glTF.
namespace vuro::art {

struct MeshNames {
    std::string body, bodyTexture, faceTexture;  // the textures are files beside the model, or empty
};

// `closeUp` is the file beside it whose meshes the game shows when the model is enlarged.
std::string modelFile(const Figure& figure, const MeshNames& names, const std::string& closeUp = {});
std::string clipFile(const Figure& figure, const Motion& motion);

}  // namespace vuro::art
