#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string_view>

#include "base/Geometry.h"
#include "config/SmallList.h"

namespace vuro {

struct NpcRow {
    int npcId = 0;
    std::string_view npcName;
    std::string_view nickName;  // the name again, or the title of what the NPC offers
    int npcShape = 0;           // the body of the talk portrait; 0: name and body of the object on the map
    int mapId = 0;
    int mapX = 0, mapY = 0;      // cell
    SmallList<int, 2> offsetyx;  // of the name label
    std::array<int, 3> rgb{};
    std::string_view effect;
    int isAct = 0;

    // Nothing: the label stays where the object put it.
    constexpr std::optional<Vec2> labelOffset() const {
        if (offsetyx.empty()) return std::nullopt;
        return Vec2(offsetyx.entry(2, 0), offsetyx.entry(1, -22));
    }
};

namespace NpcInfoConf {
std::span<const NpcRow> data();
const NpcRow* getDataById(int64_t id);
}  // namespace NpcInfoConf

}  // namespace vuro
