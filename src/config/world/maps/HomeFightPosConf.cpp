/*
 * Gives a panel of the home screen its two positions, found by the panel's name.
 */
#include "config/world/maps/HomeFightPosConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

constexpr HomeFightPosRow kPanels[] = {
    {"PanelButtonIcon", {85, 23}, {398, 8}},
    {"PanelPetIcon", {85, 23}, {241, -7}},
    {"PanelPhoneInfo", {2, 87}, {124, 87}},
    {"PanelPlayerIcon", {85, 23}, {85, -6}},
};
// The search goes by name, so the rows stand in alphabetical order and a new panel must keep to
// it.
static_assert(Table::isSorted(kPanels, &HomeFightPosRow::panel));

}  // namespace

const HomeFightPosRow* HomeFightPosConf::getInfo(std::string_view panel) {
    return Table::find(kPanels, panel, &HomeFightPosRow::panel);
}

}  // namespace vuro
