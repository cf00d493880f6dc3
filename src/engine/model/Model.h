#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/Color.h"
#include "engine/model/Space.h"
#include "engine/render/Texture.h"

namespace vuro {

struct MeshBuffers;

struct BonePose {
    Vec3 shift, scale{1, 1, 1};
    Quaternion turn;
};

struct Bone {
    std::string name;
    int parent = -1;  // always an earlier bone
    BonePose rest;
};

struct MeshVertex {
    Vec3 position, normal;
    Vec2 uv;
    Color color;
    std::array<uint8_t, 4> joints{};
    std::array<float, 4> weights{1, 0, 0, 0};
};

// What is drawn in one call. A rigid mesh is one with a single joint.
struct Mesh {
    static constexpr size_t kMaxJoints = 72;  // what the smallest OpenGL ES 3 holds

    struct Joint {
        int bone = 0;
        Transform3 inverseBind;
        Box3 reach;  // of the vertices that it moves, before they are moved
    };

    std::string name;
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Joint> joints;
    bool blendsJoints = false, doubleSided = false;
    bool repeatsTexture = false;  // otherwise the texture's edge stretches
    TexturePtr texture;
    Box3 box;                                      // at rest
    mutable std::shared_ptr<MeshBuffers> buffers;  // made when first drawn
};

// What a model file holds; shared by all sprites that show it.
struct Model {
    std::vector<Bone> bones;
    std::vector<Mesh> meshes;
    Box3 box;
    // A file with the same bones and finer meshes, read when the model is first drawn enlarged; then empty.
    mutable std::string closeUpFile;
    mutable std::shared_ptr<const Model> closeUp;

    // What stands for one of this model's meshes from close by: itself, where there is nothing finer.
    const Mesh& seenClose(const Mesh& mesh) const;
    int findBone(std::string_view name) const;  // -1 for none

    // From each bone's place in its parent to its place in the model.
    void placeBones(const std::vector<BonePose>& poses, std::vector<Transform3>& places) const;
    std::vector<BonePose> restPose() const;
};

// What an animation file holds. It moves the bones of any model by their names.
struct Clip {
    struct Track {
        enum class Kind { Shift, Turn, Scale };

        std::string bone;
        Kind kind = Kind::Shift;
        bool steps = false;        // no values between the keys
        std::vector<float> times;  // rising, at least one
        std::vector<std::array<float, 4>> values;

        // `evenTurns`: a turn keeps its pace between two keys, which costs more.
        void sample(float seconds, bool evenTurns, BonePose& pose) const;
    };

    std::vector<Track> tracks;
    float duration = 0;
};

}  // namespace vuro
