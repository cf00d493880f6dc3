#pragma once

#include <span>

#include "base/Color.h"
#include "engine/model/Light.h"
#include "engine/model/Model.h"

namespace vuro {

class Renderer;

// One mesh of one sprite, ready to be drawn.
struct PosedMesh {
    const Model* model = nullptr;
    const Mesh* mesh = nullptr;  // one of the model's
    const Texture* texture = nullptr;
    std::span<const Transform3> bones;
    Transform3 toView;  // into the space of the outermost model's node, turned and tilted
    Color tint;
    int colorMode = 0, hue = 0;
    unsigned lightMask = 0;
    bool cullsBackFaces = true;
};

// Draws the meshes as one picture, softly shaded in two tones. Outlines and smooth edges each multiply the work, so a
// crowd goes without. An enlarged model is drawn from its finer meshes. `figure` is the same number in every frame.
void paintModel(Renderer& renderer, const Transform& toWindow, std::span<const PosedMesh> meshes, int64_t figure);

}  // namespace vuro
