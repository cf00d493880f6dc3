#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/io/KMIniConfig.h"
#include "engine/scene/Node.h"
#include "engine/world/WorldConstants.h"

namespace vuro {

// One extension section of a map file. Its reader must outlive it.
class MapSection {
public:
    MapSection(const KMIniConfig& reader, std::string name) : reader_(reader), name_(std::move(name)) {}

    // "light1", "light2" …, as many as the key "number" of the section "light" says.
    static std::vector<MapSection> numbered(const KMIniConfig& reader, const std::string& kind, int most = 256);

    const std::string& name() const { return name_; }
    std::string text(std::string_view key) const { return reader_.GetString(name_, key); }
    int number(std::string_view key, int otherwise = 0) const;  // small enough to be added and scaled
    std::string path(std::string_view key) const;               // with slashes; empty unless it names a resource
    Vec2 place() const { return {number("x", -1), number("y", -1)}; }

    // Logs it.
    static void skip(std::string_view section, std::string_view reason);
    void skip(std::string_view reason) const { skip(name_, reason); }

private:
    const KMIniConfig& reader_;
    std::string name_;
};

namespace MapManager {

// Name, tag and, if wanted, depth. The node must stand at its place.
void loadMapNodeNormalInfo(const MapSection& section, Node& node, bool withDepth);

int baseDeepOf(std::string_view depthClass);  // "front", "shadow", or among the figures
int getDeep(float x, float y, int base = KMZ_OBJECT_DEFZORDER, int offset = 0);
int getNodeZ(const Node* node, int offset = 0);
void updateNodeZ(Node* node, int offset = 0);

}  // namespace MapManager

}  // namespace vuro
