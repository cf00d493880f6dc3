/*
 * Reads numbered sections of a map file with limits on their values, and applies name, tag and
 * depth from a section to a node. A depth is either the fixed "deep" of the section or the sum of
 * a class base, an offset and a part derived from the position.
 */
#include "world/map/extras/MapSection.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/io/Files.h"
#include "engine/world/KMBaseObject.h"

namespace vuro {

std::vector<MapSection> MapSection::numbered(const KMIniConfig& reader, const std::string& kind, int most) {
    std::vector<MapSection> sections;
    // With "number" at 12 and a limit of 8, the sections 1 to 8 are made. A count of 0 or less
    // gives an empty list.
    for (int number = 1, count = std::min(reader.GetInt(kind, "number"), most); number <= count; ++number)
        sections.emplace_back(reader, kind + std::to_string(number));
    return sections;
}

int MapSection::number(std::string_view key, int otherwise) const {
    constexpr int kLargest = 50'000'000;
    // The fallback is clamped too. Forty times the limit is 2,000,000,000, which still fits a
    // 32-bit int.
    return std::clamp(reader_.GetInt(name_, key, otherwise), -kLargest, kLargest);
}

std::string MapSection::path(std::string_view key) const {
    const std::string path = replaceAll(text(key), "\\", "/");
    return Files::isResourcePath(path) ? path : "";
}

void MapSection::skip(std::string_view section, std::string_view reason) {
    cclogex("Map section [", section, "] skipped: ", reason);
}

namespace MapManager {

namespace {

void setOwnDepth(Node& node, int deep) {
    if (auto* object = dynamic_cast<KMBaseObject*>(&node)) object->m_position2DZ = false;
    node.setOrder(deep);
    node.setDepth(static_cast<float>(deep));
}

void setDepthByClass(Node& node, int base, int offset) {
    if (auto* object = dynamic_cast<KMBaseObject*>(&node)) {
        object->m_iDeepOffset = offset * KMZ_POSZSCALEYDEFAULT;
        return object->SetBaseDeep(base);
    }
    // The order includes the class base, but the depth set next does not: getNodeZ passes 0 as the
    // base.
    node.setOrder(getDeep(node.position().x, node.position().y, base, offset));
    updateNodeZ(&node, offset);
}

}  // namespace

void loadMapNodeNormalInfo(const MapSection& section, Node& node, bool withDepth) {
    if (std::string name = section.text("name"); !name.empty()) node.setName(std::move(name));
    // Read as text, since number() would cut a tag above 50,000,000.
    if (!section.text("tag").empty()) node.setTag(Value(section.text("tag")).toInt64());
    if (!withDepth) return;
    // Tested as text because 0 is a valid depth and differs from a missing key. When present, it
    // overrides "deepType" and "deepoffset".
    if (!section.text("deep").empty()) return setOwnDepth(node, section.number("deep"));
    setDepthByClass(node, baseDeepOf(section.text("deepType")), section.number("deepoffset"));
}

int baseDeepOf(std::string_view depthClass) {
    if (depthClass == "front") return KMZ_OBJECTFRONT_ZORDER;
    return depthClass == "shadow" ? KMZ_SHADOW_DEFZORDER : KMZ_OBJECT_DEFZORDER;
}

int getDeep(float x, float y, int base, int offset) { return base + offset + KMBaseObject::convertPosXYToZ(x, y); }

int getNodeZ(const Node* node, int offset) {
    return node ? getDeep(node->position().x, node->position().y, 0, offset) : 0;
}

void updateNodeZ(Node* node, int offset) {
    if (node) node->setDepth(static_cast<float>(getNodeZ(node, offset)));
}

}  // namespace MapManager

}  // namespace vuro
