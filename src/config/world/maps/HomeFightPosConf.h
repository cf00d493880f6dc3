#pragma once

#include <string_view>

#include "base/Geometry.h"
#include "config/Table.h"

namespace vuro {

// Where a panel of the home screen stands, outside a fight and in one.
struct HomeFightPosRow {
    std::string_view panel;
    Vec2 nofight, fight;
};

namespace HomeFightPosConf {

inline constexpr HomeFightPosRow kPanels[] = {
    {"PanelButtonIcon", {85, 23}, {398, 8}},
    {"PanelPetIcon", {85, 23}, {241, -7}},
    {"PanelPhoneInfo", {2, 87}, {124, 87}},
    {"PanelPlayerIcon", {85, 23}, {85, -6}},
};
static_assert(Table::isSorted(kPanels, &HomeFightPosRow::panel));

constexpr const HomeFightPosRow* getInfo(std::string_view panel) {
    return Table::find(kPanels, panel, &HomeFightPosRow::panel);
}

}  // namespace HomeFightPosConf

}  // namespace vuro
