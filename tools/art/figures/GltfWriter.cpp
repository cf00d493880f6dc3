/*
 * Writes figures and their motions as binary glTF: a JSON text that describes everything, followed
 * by one block of raw numbers. A File first turns the bones into nodes, then collects list items
 * and number arrays, and joins them at the very end. Items refer to each other by their index in a
 * list, which add() returns. Bone numbers double as node numbers, and both models and clips rely
 * on this.
 */
#include "art/figures/GltfWriter.h"

#include <algorithm>
#include <array>
#include <map>

#include "base/Json.h"

namespace vuro::art {
namespace {

// glTF's codes for number types. The code passed to accessor() has to match its element type, for
// nothing compares them.
constexpr int kUnsignedByte = 5121, kUnsignedShort = 5123, kFloat = 5126;

Value listOf(Vec3 v) { return Value::list({v.x, v.y, v.z}); }

// Joints are placed in the model, but glTF wants the way from the parent: a bone at x 20 under one
// at x 12 gets 8. This holds as long as the parents above have no turn of their own.
Vec3 restShift(const Figure& figure, const Joint& bone) {
    return bone.parent < 0 ? bone.place : bone.place - figure.bones[bone.parent].place;
}

class File {
public:
    // The bones are the first nodes.
    explicit File(const Figure& figure) {
        json_.set("asset", Value::table({{"version", "2.0"}}));
        for (int index = 0; const Joint& bone : figure.bones) {
            const auto [x, y, z, w] = bone.turn;
            Value children;
            // A joint knows just its parent and glTF asks for the children, so they are searched
            // for.
            for (int other = 0; other < std::ssize(figure.bones); ++other) {
                if (figure.bones[other].parent == index) children.append(other);
            }
            add("nodes", Value::table({{"name", bone.name},
                                       {"translation", listOf(restShift(figure, bone))},
                                       {"rotation", Value::list({x, y, z, w})}})
                             .set("children", children));
            ++index;
        }
    }

    void setExtras(Value extras) { json_.set("extras", std::move(extras)); }

    // The index counts from 0, as glTF refers to items.
    int add(const char* list, Value item) {
        lists_[list].append(std::move(item));
        return int(lists_[list].length()) - 1;
    }

    // Appends the elements as they lie in memory, so Element must consist of nothing but its
    // numbers, without gaps. The offset is noted before the data grows.
    template <class Element>
    int accessor(const std::vector<Element>& elements, const char* type, int componentType,
                 Value more = Value::table()) {
        const size_t size = elements.size() * sizeof(Element);
        const int view =
            add("bufferViews", Value::table({{"buffer", 0}, {"byteOffset", data_.size()}, {"byteLength", size}}));
        data_.append(reinterpret_cast<const char*>(elements.data()), size);
        // Keeps the next array on a multiple of four: 10 bytes of indices are filled up to 12. The
        // view's length stays 10.
        pad(data_, '\0');
        return add("accessors", more.set("bufferView", view)
                                    .set("componentType", componentType)
                                    .set("count", elements.size())
                                    .set("type", type));
    }

    // To be called once and last, as it adds the buffer with the final length of the data.
    std::string bytes(Value sceneNodes) {
        add("buffers", Value::table({{"byteLength", data_.size()}}));
        add("scenes", Value::table({{"nodes", sceneNodes}}));
        for (const auto& [name, list] : lists_) json_.set(name, list);
        std::string text = toJson(json_);
        pad(text, ' ');
        // Each chunk is its length, its kind and its content. The JSON is filled with spaces,
        // which are harmless in it. "BIN" needs the explicit length 4, or its zero byte would be
        // lost.
        const std::string chunks =
            word(text.size()) + "JSON" + text + word(data_.size()) + std::string("BIN\0", 4) + data_;
        // The total includes this head of 12 bytes. With 104 bytes of text and 12 of data, the
        // chunks take 8 + 104 + 8 + 12 = 132 and the file 144.
        return "glTF" + word(2) + word(12 + chunks.size()) + chunks;
    }

private:
    static void pad(std::string& chunk, char filler) { chunk.resize((chunk.size() + 3) / 4 * 4, filler); }
    static std::string word(size_t number) {
        // Lowest byte first: 300 becomes 44, 1, 0, 0.
        return {char(number), char(number >> 8), char(number >> 16), char(number >> 24)};
    }

    Value json_;
    std::map<std::string, Value> lists_;
    std::string data_;
};

int addMaterial(File& file, const std::string& texture) {
    // The picture stays a file of its own, named relative to the model.
    const int image = file.add("images", Value::table({{"uri", texture}, {"mimeType", "image/png"}}));
    const Value picture = Value::table({{"index", file.add("textures", Value::table({{"source", image}}))}});
    // Has to be said, because glTF takes a material for metal by default.
    const Value surfaceLook = Value::table({{"baseColorTexture", picture}, {"metallicFactor", 0}});
    return file.add("materials", Value::table({{"pbrMetallicRoughness", surfaceLook}}));
}

int addMesh(File& file, const Surface& surface, const std::string& name, const std::string& texture) {
    std::vector<Vec3> positions, normals;
    std::vector<Vec2> uvs;
    std::vector<std::array<uint8_t, 4>> joints;
    Box3 box;
    for (const Surface::Vertex& vertex : surface.vertices) {
        positions.push_back(vertex.position);
        normals.push_back(vertex.normal);
        uvs.push_back(vertex.uv);
        // The other three joints are 0 and get no weight. A bone number has to fit into one byte.
        joints.push_back({uint8_t(vertex.bone)});
        box.include(vertex.position);
    }
    // Normalized, 255 counts as 1, so the first joint moves the vertex alone.
    const std::vector<std::array<uint8_t, 4>> weights(positions.size(), {255});
    // glTF demands the bounds for positions. All five arrays have the same order, since an index
    // picks from each of them.
    const Value attributes = Value::table({
        {"POSITION",
         file.accessor(positions, "VEC3", kFloat, Value::table({{"min", listOf(box.min)}, {"max", listOf(box.max)}}))},
        {"NORMAL", file.accessor(normals, "VEC3", kFloat)},
        {"TEXCOORD_0", file.accessor(uvs, "VEC2", kFloat)},
        {"JOINTS_0", file.accessor(joints, "VEC4", kUnsignedByte)},
        {"WEIGHTS_0", file.accessor(weights, "VEC4", kUnsignedByte, Value::table({{"normalized", true}}))},
    });
    Value primitive = Value::table(
        {{"attributes", attributes}, {"indices", file.accessor(surface.indices, "SCALAR", kUnsignedShort)}});
    if (!texture.empty()) primitive.set("material", addMaterial(file, texture));
    const int mesh = file.add("meshes", Value::table({{"name", name}, {"primitives", Value::list({primitive})}}));
    // Skin 0 is the only one, added by modelFile().
    return file.add("nodes", Value::table({{"mesh", mesh}, {"skin", 0}}));
}

}  // namespace

std::string modelFile(const Figure& figure, const MeshNames& names, const std::string& closeUp) {
    File file(figure);
    if (!closeUp.empty()) file.setExtras(Value::table({{"closeUp", closeUp}}));
    Value joints;
    std::vector<std::array<float, 16>> inverseBinds;
    for (const Joint& bone : figure.bones) {
        joints.append(inverseBinds.size());
        // Column by column, with the shift last. It moves a vertex from the model to its bone, so
        // that the bone turns it about its own place.
        inverseBinds.push_back({1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, -bone.place.x, -bone.place.y, -bone.place.z, 1});
    }
    file.add("skins",
             Value::table({{"joints", joints}, {"inverseBindMatrices", file.accessor(inverseBinds, "MAT4", kFloat)}}));
    // Node 0 is the root bone and brings the other bones along as its descendants. The meshes
    // stand beside it.
    Value scene = Value::list({0});
    if (!figure.body.indices.empty()) scene.append(addMesh(file, figure.body, names.body, names.bodyTexture));
    if (!figure.face.indices.empty()) scene.append(addMesh(file, figure.face, "face", names.faceTexture));
    return file.bytes(scene);
}

std::string clipFile(const Figure& figure, const Motion& motion) {
    File file(figure);
    std::vector<float> times;
    // Spreads the keys evenly from 0 to the end: 5 keys in 2 seconds lie at 0, 0.5, 1, 1.5 and 2.
    // A motion needs at least two.
    for (size_t key = 0; key < motion.keys.size(); ++key)
        times.push_back(motion.seconds * key / (motion.keys.size() - 1));
    const int input = file.accessor(times, "SCALAR", kFloat,
                                    Value::table({{"min", Value::list({0})}, {"max", Value::list({times.back()})}}));

    Value samplers, channels;
    const auto addTrack = [&](size_t bone, const char* path, int output) {
        // The channel comes first, while the length of `samplers` is still the index of the
        // sampler added next.
        channels.append(
            Value::table({{"sampler", samplers.length()}, {"target", Value::table({{"node", bone}, {"path", path}})}}));
        samplers.append(Value::table({{"input", input}, {"output", output}}));
    };
    for (size_t bone = 0; bone < figure.bones.size(); ++bone) {
        std::vector<Vec3> shifts;
        std::vector<Quaternion> turns;
        bool shifted = bone == 0, turned = false;  // a clip needs one track to have a length
        for (const Pose& pose : motion.keys) {
            // A track replaces the node's values instead of adding to them, so the rest shift and
            // the rest turn have to be part of each key.
            shifts.push_back(restShift(figure, figure.bones[bone]) + pose.shifts[bone]);
            turns.push_back(pose.turns[bone] * figure.bones[bone].turn);
            shifted |= pose.shifts[bone] != Vec3();
            // A quaternion with w 1 doesn't turn. Bones that stay still get no track and keep the
            // values of their node.
            turned |= pose.turns[bone].w != 1;
        }
        if (shifted) addTrack(bone, "translation", file.accessor(shifts, "VEC3", kFloat));
        if (turned) addTrack(bone, "rotation", file.accessor(turns, "VEC4", kFloat));
    }
    file.add("animations", Value::table({{"samplers", samplers}, {"channels", channels}}));
    // A clip holds the bones alone, without skin or mesh.
    return file.bytes(Value::list({0}));
}

}  // namespace vuro::art
