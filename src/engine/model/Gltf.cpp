/*
 * Turns glTF bytes, binary or text, into a Model or a Clip. Both entry points go through
 * readOrLog, which builds a Document: that checks the raw JSON, lets tinygltf parse it, and then
 * hands out accessor data as bounds-checked floats. ModelReader orders the nodes into bones,
 * parents first, and reads the triangle primitives against the rest places of those bones; clipOf
 * turns one animation's channels into tracks. A failed check throws through require, and readOrLog
 * makes a log line and null of it, so nothing half-read gets out.
 */
#include "engine/model/Gltf.h"

#include <tiny_gltf.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>
#include <numeric>
#include <stdexcept>

#include "base/Json.h"
#include "base/Log.h"
#include "engine/io/Files.h"

namespace vuro::Gltf {
namespace {

// Vertex counts are capped at 1048576, well below 2^24, so a float holds every valid vertex index
// exactly. readIndices depends on this, as it gets its indices as floats.
constexpr size_t kMaxElements = 1 << 20, kMaxNodes = 4096, kMaxMeshes = 256;
// Lets a uv of 1.001 still count as inside the texture, while 1.01 counts as leaving it.
constexpr float kUvTolerance = 0.002f;

// The text ends up in the log behind the file's path, so it reads as a statement about the file.
void require(bool holds, const char* what) {
    if (!holds) throw std::runtime_error(what);
}

// tinygltf marks an absent reference with -1, which throws here too. Callers for whom the
// reference is optional must test for a negative index first.
template <class Item>
const Item& pick(const std::vector<Item>& items, int index) {
    require(index >= 0 && size_t(index) < items.size(), "an index leads nowhere");
    return items[index];
}

bool isBinary(std::string_view bytes) { return bytes.starts_with("glTF"); }

// Copies the bytes, because the place may be unaligned for the type and a direct read through a
// cast pointer would be undefined.
template <class Number>
Number numberAt(const void* place) {
    Number number;
    std::memcpy(&number, place, sizeof number);
    return number;
}

// In a binary file the JSON starts at byte 20, behind a header of 12 bytes and the chunk's own 8.
// With 100 bytes and a JSON size of 40, rest is 80, the next chunk's header stands at byte 60, and
// that chunk may hold at most 32 bytes.
std::string_view jsonOf(std::string_view bytes) {
    if (!isBinary(bytes)) return bytes;
    // The size test must come first: it covers both the read at byte 8 and the subtraction of 20
    // below, which would otherwise wrap round.
    require(bytes.size() >= 20 && numberAt<uint32_t>(&bytes[8]) <= bytes.size(), "it is cut short");
    const size_t jsonSize = numberAt<uint32_t>(&bytes[12]), rest = bytes.size() - 20;
    require(jsonSize <= rest, "it is cut short");
    // A binary file may end right after its JSON, so a second chunk is checked just when bytes
    // remain.
    if (jsonSize < rest) {
        require(rest - jsonSize >= 8 && numberAt<uint32_t>(&bytes[20 + jsonSize]) <= rest - jsonSize - 8,
                "it is cut short");
    }
    return bytes.substr(20, jsonSize);
}

// The parser follows these references before anyone has checked them.
void checkReferences(const Value& file) {
    const auto item = [&](const char* list, const Value& index) -> const Value& {
        const auto items = file[list].items();
        // A negative index becomes a huge number in the cast, so the one comparison refuses it as
        // well.
        require(index.kind() == Value::Kind::Integer && uint64_t(index.toInt64()) < items.size(),
                "an index leads nowhere");
        return items[index.toInt64()];
    };
    const auto checkAccessor = [&](const Value& index) {
        const Value& accessor = item("accessors", index);
        item("bufferViews", accessor["bufferView"]);
    };
    require(file.isTable(), "it is no glTF");
    for (const Value& view : file["bufferViews"].items()) {
        const double offset = view["byteOffset"].toNumber(), length = view["byteLength"].toNumber();
        const double available = item("buffers", view["buffer"])["byteLength"].toNumber();
        // Works in doubles, where the sum can't wrap round. An offset of 80 with a length of 40 in
        // a buffer of 100 gives 120 and is refused; so is a view of length 0.
        require(offset >= 0 && length > 0 && offset + length <= available, "a view leaves its buffer");
    }
    for (const Value& mesh : file["meshes"].items()) {
        for (const Value& primitive : mesh["primitives"].items()) {
            if (primitive.has("indices")) checkAccessor(primitive["indices"]);
            for (const auto& attribute : primitive["attributes"].entries()) checkAccessor(attribute.value);
            // glTF lets a morph target's accessor be purely sparse and have no buffer view, so
            // here just the accessor itself must exist. This reader takes nothing from the
            // targets.
            for (const Value& target : primitive["targets"].items()) {
                for (const auto& attribute : target.entries()) item("accessors", attribute.value);
            }
        }
    }
}

// A parsed file, and checked ways into its numbers.
class Document {
public:
    // A clip needs no textures, so readClip skips the decoding.
    enum class Pictures { Read, Skipped };

    // The folder keeps its last slash: "models/hero/run.glb" gives "models/hero/". A path without
    // a slash gives an empty folder, since npos + 1 is 0.
    Document(std::string_view path, Pictures pictures)
        : folder_(path.substr(0, path.find_last_of('/') + 1)), pictures_(pictures) {
        const auto bytes = Files::read(path);
        require(bytes.has_value(), "there is no such file");
        // Has to come before the parser runs, and works on a separate parse of the same JSON.
        checkReferences(parseJson(jsonOf(*bytes)).value_or(Value()));

        tinygltf::TinyGLTF parser;
        parser.SetImageLoader(&keepImage, this);
        // The parser reaches other files through these callbacks. Names stay relative on the way,
        // and readNeighbour puts the folder in front. There is no writer, as nothing is saved.
        parser.SetFsCallbacks({[](const std::string& name, void*) { return Files::isResourcePath(name); },
                               [](const std::string& name, void*) { return name; }, &readNeighbour, nullptr, this});
        std::string error, warning;
        const auto size = static_cast<unsigned>(bytes->size());
        const bool parsed =
            isBinary(*bytes) ? parser.LoadBinaryFromMemory(&file, &error, &warning,
                                                           reinterpret_cast<const unsigned char*>(bytes->data()), size)
                             : parser.LoadASCIIFromString(&file, &error, &warning, bytes->data(), size, "");
        require(parsed, error.c_str());
    }

    TexturePtr texture(int index) const {
        if (index < 0) return nullptr;
        // Goes from the texture to its picture by the image index. A picture that was skipped or
        // couldn't be decoded isn't in the map, and the mesh then gets no texture.
        const auto found = images_.find(pick(file.textures, index).source);
        return found == images_.end() ? nullptr : found->second;
    }

    // A texture without a sampler repeats, which is glTF's default. Only the wrap along u is
    // asked, and mirrored repeat counts as repeating.
    bool repeats(int texture) const {
        if (texture < 0) return false;
        const int sampler = pick(file.textures, texture).sampler;
        return sampler < 0 || pick(file.samplers, sampler).wrapS != TINYGLTF_TEXTURE_WRAP_CLAMP_TO_EDGE;
    }

    // `width` numbers for each element; those that the accessor doesn't have are 1.
    std::vector<float> numbers(int index, size_t width) const {
        const auto& accessor = pick(file.accessors, index);
        const auto& view = pick(file.bufferViews, accessor.bufferView);
        const auto& data = pick(file.buffers, view.buffer).data;
        const int size = tinygltf::GetComponentSizeInBytes(accessor.componentType);
        const int components = tinygltf::GetNumComponentsInType(accessor.type), stride = accessor.ByteStride(view);
        // A sparse accessor keeps part of its values elsewhere, so reading its plain data alone
        // would give wrong numbers.
        require(size > 0 && components > 0 && stride > 0 && !accessor.sparse.isSparse,
                "an accessor is of an unknown kind");
        // The order matters: each comparison makes the next subtraction unable to wrap, and the
        // cap on count keeps the product small. Three tightly packed VEC3 floats need 2 * 12 + 4 *
        // 3 = 36 bytes. An empty accessor is refused, so callers may rely on at least one element.
        require(accessor.count > 0 && accessor.count <= kMaxElements && view.byteOffset <= data.size() &&
                    view.byteLength <= data.size() - view.byteOffset && accessor.byteOffset <= view.byteLength &&
                    (accessor.count - 1) * stride + size * components <= view.byteLength - accessor.byteOffset,
                "an accessor leaves its buffer");

        std::vector<float> numbers(accessor.count * width, 1);
        const unsigned char* first = data.data() + view.byteOffset + accessor.byteOffset;
        // Components beyond the width are dropped: a VEC4 colour read at width 3 loses its alpha.
        // The other way round, a VEC3 shift read at width 4 ends in 1.
        const size_t present = std::min<size_t>(width, components);
        for (size_t element = 0; element < accessor.count; ++element) {
            for (size_t i = 0; i < present; ++i) {
                numbers[element * width + i] = component(first + element * stride + i * size, accessor);
            }
        }
        return numbers;
    }

    // The neighbour that the file's extras name under that key; empty for none.
    std::string namedFile(const std::string& key) const {
        if (!file.extras.Has(key) || !file.extras.Get(key).IsString()) return {};
        const auto& name = file.extras.Get(key).Get<std::string>();
        return Files::isResourcePath(name) ? folder_ + name : std::string();
    }

    tinygltf::Model file;

private:
    // Normalized integers become shares of their largest value: an unsigned byte of 51 gives 0.2.
    // Without the flag it stays 51, as joint numbers need. Unsigned ints are never scaled.
    static float component(const unsigned char* place, const tinygltf::Accessor& accessor) {
        const auto scaled = [&](float number, float largest) {
            return accessor.normalized ? number / largest : number;
        };
        switch (accessor.componentType) {
            case TINYGLTF_COMPONENT_TYPE_BYTE: return scaled(numberAt<int8_t>(place), 127);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_BYTE: return scaled(*place, 255);
            case TINYGLTF_COMPONENT_TYPE_SHORT: return scaled(numberAt<int16_t>(place), 32767);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_SHORT: return scaled(numberAt<uint16_t>(place), 65535);
            case TINYGLTF_COMPONENT_TYPE_UNSIGNED_INT: return static_cast<float>(numberAt<uint32_t>(place));
            default:
                // Refuses infinities and NaN along with unknown types. A NaN would slip through
                // later comparisons, such as the sorting check on key times, and spoil the boxes.
                require(
                    accessor.componentType == TINYGLTF_COMPONENT_TYPE_FLOAT && std::isfinite(numberAt<float>(place)),
                    "a number is none");
                return numberAt<float>(place);
        }
    }

    static bool readNeighbour(std::vector<unsigned char>* out, std::string*, const std::string& name, void* self) {
        if (!Files::isResourcePath(name)) return false;
        // Drops a leading "./", so that "./skin.png" and "skin.png" both give the folder followed
        // by "skin.png".
        const auto bytes =
            Files::read(static_cast<Document*>(self)->folder_ + name.substr(name.starts_with("./") ? 2 : 0));
        if (bytes) out->assign(bytes->begin(), bytes->end());
        return bytes.has_value();
    }

    // A picture that can't be read leaves its meshes plain.
    static bool keepImage(tinygltf::Image*, int index, std::string*, std::string*, int, int, const unsigned char* bytes,
                          int size, void* self) {
        // An answer of false would make the parser refuse the whole file, so both ways out answer
        // true.
        if (static_cast<Document*>(self)->pictures_ == Pictures::Skipped) return true;
        if (auto image = Image::decode({reinterpret_cast<const char*>(bytes), size_t(size)})) {
            static_cast<Document*>(self)->images_[index] = std::make_shared<Texture>(std::move(*image));
        }
        return true;
    }

    std::string folder_;
    Pictures pictures_;
    // Keyed by the image's index, not the texture's, so textures that share a picture share one
    // Texture.
    std::map<int, TexturePtr> images_;
};

// glTF stores 4 by 4 matrices column by column, Transform3 three rows of four. For i = 7, row 1
// and column 3, the source is 3 * 4 + 1 = 13, the shift along y. The fourth row is dropped.
template <class Number>
Transform3 fromColumns(const Number* columns) {
    Transform3 transform;
    for (int i = 0; i < 12; ++i) transform.m[i] = static_cast<float>(columns[i % 4 * 4 + i / 4]);
    return transform;
}

// A column of the matrix: where the transform takes that unit axis, without the shift.
Vec3 axisOf(const Transform3& transform, int axis) {
    return {transform.m[axis], transform.m[4 + axis], transform.m[8 + axis]};
}

// The triple product is the determinant, which is negative for a mirroring transform. A scale of
// (-1, 1, 1) gives -1; mirroring along two axes gives a positive value, as that is a plain half
// turn.
bool mirrors(const Transform3& transform) {
    return axisOf(transform, 0).cross(axisOf(transform, 1)).dot(axisOf(transform, 2)) < 0;
}

BonePose decomposed(const Transform3& transform) {
    Vec3 x = axisOf(transform, 0), y = axisOf(transform, 1), z = axisOf(transform, 2);
    // A quaternion can't hold a mirror, so the x scale takes it. Axes scaled by (1, -2, 1) become
    // a scale of (-1, 2, 1) and a half turn about z: x and y then stand at -1, z at 1, and the
    // third row is (0, 0, 4, 0), which gives the turn (0, 0, 1, 0).
    const float mirror = mirrors(transform) ? -1 : 1;
    const Vec3 scale(x.length() * mirror, y.length(), z.length());
    x = x.unit() * mirror, y = y.unit(), z = z.unit();

    // Each row is the turn times four of one of its components; the largest is the most exact.
    const Quaternion rows[] = {{1 + x.x - y.y - z.z, x.y + y.x, x.z + z.x, y.z - z.y},
                               {x.y + y.x, 1 - x.x + y.y - z.z, y.z + z.y, z.x - x.z},
                               {x.z + z.x, y.z + z.y, 1 - x.x - y.y + z.z, x.y - y.x},
                               {y.z - z.y, z.x - x.z, x.y - y.x, 1 + x.x + y.y + z.z}};
    const auto length = [](const Quaternion& q) { return std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w); };
    // The squares of a unit quaternion's components add up to 1, so the largest is at least a half
    // and its row at least 2 long. For a proper turn the division below is therefore never by
    // something near zero.
    const Quaternion& best = *std::ranges::max_element(rows, {}, length);
    const float size = length(best);
    return {transform.origin(), scale, {best.x / size, best.y / size, best.z / size, best.w / size}};
}

// A node has either a matrix or separate parts. Parts that the file leaves out come as empty
// vectors and keep BonePose's defaults.
BonePose restOf(const tinygltf::Node& node) {
    if (node.matrix.size() == 16) return decomposed(fromColumns(node.matrix.data()));
    BonePose pose;
    if (const auto& t = node.translation; t.size() == 3) pose.shift = {t[0], t[1], t[2]};
    if (const auto& s = node.scale; s.size() == 3) pose.scale = {s[0], s[1], s[2]};
    if (const auto& r = node.rotation; r.size() == 4) pose.turn = {float(r[0]), float(r[1]), float(r[2]), float(r[3])};
    return pose;
}

// glTF's colours are linear; the screen's are not.
uint8_t toByte(double linear) { return uint8_t(std::lround(255 * std::pow(std::clamp(linear, 0.0, 1.0), 1 / 2.2))); }

// Sums the cross products of the triangles around a vertex before making the sum a unit vector. A
// cross product is twice as long as its triangle's area, so large triangles count for more.
// Expects the normals to be zero at the start and the corners to be in the file's order.
void computeNormals(Mesh& mesh) {
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        MeshVertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                   &c = mesh.vertices[mesh.indices[i + 2]];
        const Vec3 normal = (b.position - a.position).cross(c.position - a.position);
        for (MeshVertex* corner : {&a, &b, &c}) corner->normal = corner->normal + normal;
    }
    for (MeshVertex& vertex : mesh.vertices) vertex.normal = vertex.normal.unit();
}

// Swapping two corners reverses the winding: 0, 1, 2 becomes 1, 0, 2.
void turnInsideOut(Mesh& mesh) {
    for (size_t i = 0; i < mesh.indices.size(); i += 3) std::swap(mesh.indices[i], mesh.indices[i + 1]);
}

bool leavesTexture(const MeshVertex& vertex) { return !Rect(0, 0, 1, 1).grown(kUvTolerance).contains(vertex.uv); }

// Good for a single read(), which moves the model out. It holds references into the Document,
// which must outlive it.
class ModelReader {
public:
    explicit ModelReader(const Document& document) : document_(document), file_(document.file) {}

    Model read() {
        readBones();
        // Needs the finished bones, and must come before the meshes: readMesh and measure look up
        // in rest_ where each bone stands in the model.
        model_.placeBones(model_.restPose(), rest_);
        for (size_t node = 0; node < file_.nodes.size(); ++node) {
            // A node without a mesh is still a bone. A mesh that two nodes name is read once for
            // each of them, because each copy follows its own node.
            if (file_.nodes[node].mesh < 0) continue;
            for (const auto& primitive : pick(file_.meshes, file_.nodes[node].mesh).primitives) {
                // Lines, points, strips and fans are passed over without an error; a file with
                // nothing else fails the check below.
                if (primitive.mode == TINYGLTF_MODE_TRIANGLES) readMesh(node, primitive);
            }
        }
        require(!model_.meshes.empty(), "it has no mesh");
        model_.closeUpFile = document_.namedFile("closeUp");
        return std::move(model_);
    }

private:
    // Numbers the bones breadth first, so a parent's number is known before its children need it.
    // If node 1 has the children 0 and 2, the order is 1, 0, 2, and boneOf_ becomes 1, 0, 2: node
    // 0 is bone 1, with bone 0 as its parent.
    void readBones() {
        require(file_.nodes.size() <= kMaxNodes, "it has too many nodes");
        std::vector<int> parentOf(file_.nodes.size(), -1), order;
        for (int node = 0; node < std::ssize(file_.nodes); ++node) {
            for (int child : file_.nodes[node].children) {
                // Also checks the child's index. With one parent at most, a node enters the order
                // at most once, so the loop that extends it must end.
                require(pick(parentOf, child) < 0, "a node has two parents");
                parentOf[child] = node;
            }
        }
        for (int node = 0; node < std::ssize(file_.nodes); ++node) {
            if (parentOf[node] < 0) order.push_back(node);
        }
        boneOf_.resize(file_.nodes.size());
        // Goes by index because the list grows inside the loop, which may move its elements.
        for (size_t bone = 0; bone < order.size(); ++bone) {
            const int index = order[bone];
            const tinygltf::Node& node = file_.nodes[index];
            boneOf_[index] = static_cast<int>(bone);
            model_.bones.push_back({node.name, parentOf[index] < 0 ? -1 : boneOf_[parentOf[index]], restOf(node)});
            order.insert(order.end(), node.children.begin(), node.children.end());
        }
        // Nodes in a ring all have a parent, so none of them is reached from a root and the count
        // falls short. Two nodes that are each other's child leave the order empty.
        require(order.size() == file_.nodes.size(), "its nodes form a ring");
    }

    // Empty when the primitive lacks it.
    std::vector<float> attribute(const tinygltf::Primitive& primitive, const char* name, size_t width,
                                 size_t count) const {
        const auto found = primitive.attributes.find(name);
        if (found == primitive.attributes.end()) return {};
        auto numbers = document_.numbers(found->second, width);
        // A count of 0 accepts any length; it is used for the positions, which set the count for
        // the rest.
        require(count == 0 || numbers.size() == count * width, "attributes differ in length");
        return numbers;
    }

    void readMesh(size_t nodeIndex, const tinygltf::Primitive& primitive) {
        require(model_.meshes.size() < kMaxMeshes, "it has too many meshes");
        const tinygltf::Node& node = file_.nodes[nodeIndex];
        Mesh& mesh = model_.meshes.emplace_back();
        mesh.name = file_.meshes[node.mesh].name.empty() ? node.name : file_.meshes[node.mesh].name;
        readVertices(primitive, mesh);
        readIndices(primitive, mesh);
        // Must run after the indices are read and before turnInsideOut, since the reversed corner
        // order would turn the computed normals round.
        if (!primitive.attributes.contains("NORMAL")) computeNormals(mesh);
        // A skinned mesh is placed by its joints alone; glTF ignores the transform of the node
        // that carries it.
        if (node.skin >= 0) {
            readSkin(primitive, pick(file_.skins, node.skin), mesh);
        } else {
            // A rigid mesh hangs on its node's bone as the single joint, and its vertices keep
            // their default joint and weight.
            mesh.joints = {{boneOf_[nodeIndex]}};
            // Its node's mirror will turn the triangles back.
            if (mirrors(rest_[boneOf_[nodeIndex]])) turnInsideOut(mesh);
        }
        measure(mesh);
    }

    void readVertices(const tinygltf::Primitive& primitive, Mesh& mesh) const {
        std::vector<double> tint(4, 1);
        if (primitive.material >= 0) {
            const auto& material = pick(file_.materials, primitive.material);
            if (material.pbrMetallicRoughness.baseColorFactor.size() == 4)
                tint = material.pbrMetallicRoughness.baseColorFactor;
            const int texture = material.pbrMetallicRoughness.baseColorTexture.index;
            mesh.texture = document_.texture(texture);
            mesh.repeatsTexture = document_.repeats(texture);
            mesh.doubleSided = material.doubleSided;
        }
        // Multiplies while both colours are linear, then converts: 0.5 tinted by 0.5 is 0.25,
        // which becomes 136. The tint's alpha is not used.
        const auto colorOf = [&](const float* rgba) {
            return Color{toByte(rgba[0] * tint[0]), toByte(rgba[1] * tint[1]), toByte(rgba[2] * tint[2])};
        };
        const float white[] = {1, 1, 1};
        const Color plain = colorOf(white);

        const auto positions = attribute(primitive, "POSITION", 3, 0);
        const size_t count = positions.size() / 3;
        require(count > 0, "a mesh has no positions");
        const auto normals = attribute(primitive, "NORMAL", 3, count),
                   uvs = attribute(primitive, "TEXCOORD_0", 2, count),
                   colors = attribute(primitive, "COLOR_0", 3, count);
        mesh.vertices.resize(count);
        for (size_t i = 0; i < count; ++i) {
            MeshVertex& vertex = mesh.vertices[i];
            vertex.position = {positions[3 * i], positions[3 * i + 1], positions[3 * i + 2]};
            if (!normals.empty()) vertex.normal = {normals[3 * i], normals[3 * i + 1], normals[3 * i + 2]};
            if (!uvs.empty()) vertex.uv = {uvs[2 * i], uvs[2 * i + 1]};
            vertex.color = colors.empty() ? plain : colorOf(&colors[3 * i]);
        }
        // Repeating stays on just when the sampler asks for it and some vertex really leaves the
        // texture.
        mesh.repeatsTexture &= std::ranges::any_of(mesh.vertices, leavesTexture);
    }

    void readIndices(const tinygltf::Primitive& primitive, Mesh& mesh) const {
        // Without indices the vertices form triangles in their order, three at a time; so
        // readVertices must have run.
        if (primitive.indices < 0) {
            mesh.indices.resize(mesh.vertices.size());
            std::iota(mesh.indices.begin(), mesh.indices.end(), 0u);
        } else {
            for (float index : document_.numbers(primitive.indices, 1)) {
                // Checked before the cast, which is undefined for a float out of range.
                require(index >= 0 && index < float(mesh.vertices.size()), "a triangle names no vertex");
                mesh.indices.push_back(static_cast<uint32_t>(index));
            }
        }
        // computeNormals and turnInsideOut step by three and read two indices ahead, so they
        // depend on this.
        require(mesh.indices.size() % 3 == 0, "a triangle lacks a corner");
    }

    // The mesh keeps only the joints that it uses.
    void readSkin(const tinygltf::Primitive& primitive, const tinygltf::Skin& skin, Mesh& mesh) const {
        const size_t count = mesh.vertices.size();
        const auto joints = attribute(primitive, "JOINTS_0", 4, count),
                   weights = attribute(primitive, "WEIGHTS_0", 4, count);
        require(!joints.empty() && !weights.empty(), "a skinned mesh has no joints");
        const auto binds =
            skin.inverseBindMatrices < 0 ? std::vector<float>() : document_.numbers(skin.inverseBindMatrices, 16);
        // Extra matrices are tolerated. Without any, each joint gets the default Transform3.
        require(binds.empty() || binds.size() >= 16 * skin.joints.size(), "a joint has no bind matrix");

        // Maps the skin's joint numbers to the mesh's own, handed out at first use. If the
        // vertices name joint 41 first and then 7, these become 0 and 1.
        std::vector<int> slotOf(skin.joints.size(), -1);
        for (size_t i = 0; i < 4 * count; ++i) {
            MeshVertex& vertex = mesh.vertices[i / 4];
            vertex.weights[i % 4] = weights[i];
            // An unused influence may name any joint, so its number is neither checked nor given a
            // slot.
            if (weights[i] == 0) continue;
            require(joints[i] >= 0 && joints[i] < float(slotOf.size()), "a vertex names no joint");
            const auto joint = static_cast<size_t>(joints[i]);
            if (slotOf[joint] < 0) {
                require(mesh.joints.size() < Mesh::kMaxJoints, "a mesh has too many joints");
                slotOf[joint] = static_cast<int>(mesh.joints.size());
                mesh.joints.push_back({pick(boneOf_, skin.joints[joint]),
                                       binds.empty() ? Transform3() : fromColumns(&binds[16 * joint])});
            }
            vertex.joints[i % 4] = static_cast<uint8_t>(slotOf[joint]);
            // Set once a weight stands in the second to fourth place. Otherwise measure takes just
            // the first influence.
            mesh.blendsJoints |= i % 4 > 0;
        }
        require(!mesh.joints.empty(), "a skinned mesh has no joints");
    }

    // Comes last, as it needs the final joints and weights. The mesh's box encloses the vertices
    // as the rest pose places them in the model, whereas a joint's reach stays in the mesh's own
    // coordinates and covers the vertices that it moves.
    void measure(Mesh& mesh) {
        std::vector<Transform3> places;
        for (const Mesh::Joint& joint : mesh.joints) places.push_back(rest_[joint.bone] * joint.inverseBind);
        for (const MeshVertex& vertex : mesh.vertices) {
            Vec3 point;
            for (size_t i = 0; i < (mesh.blendsJoints ? 4 : 1); ++i) {
                point = point + places[vertex.joints[i]].apply(vertex.position) * vertex.weights[i];
                if (vertex.weights[i] != 0) mesh.joints[vertex.joints[i]].reach.include(vertex.position);
            }
            mesh.box.include(point);
        }
        model_.box.include(mesh.box.min);
        model_.box.include(mesh.box.max);
    }

    const Document& document_;
    const tinygltf::Model& file_;
    Model model_;
    std::vector<int> boneOf_;
    std::vector<Transform3> rest_;
};

const tinygltf::Animation& animationFor(std::string_view path, const tinygltf::Model& file) {
    require(!file.animations.empty(), "it has no animation");
    const std::string stem = std::filesystem::path(path).stem();
    const auto named = std::ranges::find(file.animations, stem, &tinygltf::Animation::name);
    return named == file.animations.end() ? file.animations.front() : *named;
}

Clip clipOf(const tinygltf::Animation& animation, const Document& document) {
    using Kind = Clip::Track::Kind;
    static const std::map<std::string, Kind> kKinds{
        {"translation", Kind::Shift}, {"rotation", Kind::Turn}, {"scale", Kind::Scale}};
    Clip clip;
    for (const auto& channel : animation.channels) {
        const auto kind = kKinds.find(channel.target_path);
        // Channels of other kinds, such as morph weights, are left out.
        if (kind == kKinds.end()) continue;
        const auto& sampler = pick(animation.samplers, channel.sampler);
        Clip::Track& track = clip.tracks.emplace_back();
        // Kept by name, so the track isn't tied to this file's node numbers.
        track.bone = pick(document.file.nodes, channel.target_node).name;
        track.kind = kind->second;
        track.steps = sampler.interpolation == "STEP";
        track.times = document.numbers(sampler.input, 1);
        require(std::ranges::is_sorted(track.times), "its keys are out of order");

        // A spline's value stands between its two tangents, which are left out.
        const size_t perKey = sampler.interpolation == "CUBICSPLINE" ? 3 : 1;
        const auto values = document.numbers(sampler.output, 4);
        require(values.size() == 4 * perKey * track.times.size(), "a key has no value");
        // For a spline perKey / 2 * 4 is 4, so it starts at the second of three elements and steps
        // by 12: 4, 16, 28. Otherwise it starts at 0 and steps by 4.
        for (size_t at = perKey / 2 * 4; at < values.size(); at += 4 * perKey) {
            track.values.push_back({values[at], values[at + 1], values[at + 2], values[at + 3]});
        }
        // back() is valid because numbers() refuses an empty accessor. The clip lasts until the
        // latest key of its tracks.
        clip.duration = std::max(clip.duration, track.times.back());
    }
    return clip;
}

template <class Content, class Read>
std::shared_ptr<Content> readOrLog(std::string_view path, Document::Pictures pictures, Read read) {
    try {
        // The Document is a temporary that lives until the end of this statement, so what `read`
        // returns must not refer to it.
        return std::make_shared<Content>(read(Document(path, pictures)));
    } catch (const std::exception& error) {
        cclogex("Can't read the 3D file ", path, ": ", error.what());
        return nullptr;
    }
}

}  // namespace

std::shared_ptr<Model> readModel(std::string_view path) {
    return readOrLog<Model>(path, Document::Pictures::Read,
                            [](const Document& document) { return ModelReader(document).read(); });
}

std::shared_ptr<Clip> readClip(std::string_view path) {
    return readOrLog<Clip>(path, Document::Pictures::Skipped, [path](const Document& document) {
        return clipOf(animationFor(path, document.file), document);
    });
}

}  // namespace vuro::Gltf
