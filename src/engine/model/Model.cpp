/*
 * Turns clip keys into bone places. Starting from restPose, Track::sample writes one track's value
 * into a bone's pose, and placeBones chains the finished poses from parent to child. Apart from
 * that, seenClose swaps a mesh for its close-up twin.
 */
#include "engine/model/Model.h"

#include <algorithm>
#include <utility>

#include "engine/model/Gltf.h"

namespace vuro {
namespace {

using Key = std::array<float, 4>;

Key weighted(const Key& from, float fromWeight, const Key& to, float toWeight) {
    return {from[0] * fromWeight + to[0] * toWeight, from[1] * fromWeight + to[1] * toWeight,
            from[2] * fromWeight + to[2] * toWeight, from[3] * fromWeight + to[3] * toWeight};
}

float dot(const Key& a, const Key& b) { return a[0] * b[0] + a[1] * b[1] + a[2] * b[2] + a[3] * b[3]; }

Quaternion turnBetween(const Key& from, const Key& to, float share, bool even) {
    const float cosine = dot(from, to);
    float fromWeight = 1 - share, toWeight = share;
    // Nearly equal turns stay linear, as the sine of a tiny angle is close to 0. The sines need no
    // common divisor, because the result is brought to length 1 below.
    if (even && std::abs(cosine) < 0.99f) {
        const float angle = std::acos(std::abs(cosine));
        fromWeight = std::sin(fromWeight * angle);
        toWeight = std::sin(toWeight * angle);
    }
    // A quaternion and its negative are the same turn, so a negative cosine flips one to go the
    // shorter way.
    const Key turn = weighted(from, fromWeight, to, cosine < 0 ? -toWeight : toWeight);
    const float length = std::sqrt(dot(turn, turn));
    if (length == 0) return {};
    return {turn[0] / length, turn[1] / length, turn[2] / length, turn[3] / length};
}

}  // namespace

const Mesh& Model::seenClose(const Mesh& mesh) const {
    // The file name is emptied as it is used, so reading is tried once, even if it fails.
    if (!closeUpFile.empty()) closeUp = Gltf::readModel(std::exchange(closeUpFile, {}));
    const bool fits = closeUp && closeUp->bones.size() == bones.size() && closeUp->meshes.size() == meshes.size();
    // The index comes from the address, so mesh must be an element of this model's own list.
    return fits ? closeUp->meshes[&mesh - meshes.data()] : mesh;
}

int Model::findBone(std::string_view name) const {
    const auto found = std::ranges::find(bones, name, &Bone::name);
    return name.empty() || found == bones.end() ? -1 : static_cast<int>(found - bones.begin());
}

// Needs parents listed before their children, as places of the parent is read in the same pass.
void Model::placeBones(const std::vector<BonePose>& poses, std::vector<Transform3>& places) const {
    places.resize(bones.size());
    for (size_t i = 0; i < bones.size(); ++i) {
        const Transform3 inParent = Transform3::of(poses[i].shift, poses[i].turn, poses[i].scale);
        places[i] = bones[i].parent < 0 ? inParent : places[bones[i].parent] * inParent;
    }
}

std::vector<BonePose> Model::restPose() const {
    std::vector<BonePose> poses;
    poses.reserve(bones.size());
    for (const Bone& bone : bones) poses.push_back(bone.rest);
    return poses;
}

// With keys at 0, 1 and 2 seconds, 1.5 gives from 1, to 2 and share 0.5. Before the first key and
// from the last one on, from equals to and that key holds. A track needs at least one key.
void Clip::Track::sample(float seconds, bool evenTurns, BonePose& pose) const {
    const size_t after = std::ranges::upper_bound(times, seconds) - times.begin();
    const size_t from = after > 0 ? after - 1 : 0, to = std::min(after, times.size() - 1);
    const float share = from == to || steps ? 0 : (seconds - times[from]) / (times[to] - times[from]);
    if (kind == Kind::Turn) {
        pose.turn = turnBetween(values[from], values[to], share, evenTurns);
        return;
    }
    const Key value = weighted(values[from], 1 - share, values[to], share);
    (kind == Kind::Shift ? pose.shift : pose.scale) = {value[0], value[1], value[2]};
}

}  // namespace vuro
