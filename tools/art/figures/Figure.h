#pragma once

#include <string>
#include <vector>

#include "base/Value.h"
#include "engine/model/Space.h"

namespace vuro::art {

struct Joint {
    std::string name;
    int parent = -1;
    Vec3 place;       // in the model
    Quaternion turn;  // only of bones that carry other models
};

// Every vertex follows one bone.
struct Surface {
    struct Vertex {
        Vec3 position, normal;
        Vec2 uv;
        int bone = 0;
    };

    std::vector<Vertex> vertices;
    std::vector<uint16_t> indices;
};

// A model at rest. The body's texture is a row of swatches, each a little lighter above than below.
struct Figure {
    static constexpr int kMaxSwatches = 32;

    std::vector<Joint> bones;
    Surface body, face;
    std::vector<std::string> swatches;  // colours as the recipe names them

    int findBone(std::string_view name) const;  // -1 for none
};

// A near figure is rounder and has the parts marked "near".
enum class Distance { Far, Near };

// From "bones", "parts" and "size". The given swatches keep their places, so that two figures can share a texture.
Figure shapeFigure(const Value& recipe, Distance distance, std::vector<std::string> swatches = {});

Vec3 vec3Of(const Value& list, int first = 1);

}  // namespace vuro::art
