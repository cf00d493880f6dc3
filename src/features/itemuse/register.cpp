#include "core/Features.h"
#include "features/itemuse/BadgeStoneSourceUI.h"
#include "features/itemuse/DXYGiftUI.h"
#include "features/itemuse/PetAddExp.h"

namespace vuro {

void registerItemUse(Features& features) {
    features.window<DXYGiftUI>("DXYGiftUI").opener("showUIByData", &DXYGiftUI::showUIByData);
    features.script("L_S2C_M_7_1", [](const Value& data) { DXYGiftUI::getInstance().setListData(data); });
    features.window<PetAddExp>("PetAddExp").opener("InitData", &PetAddExp::InitData);
    features.window<BadgeStoneSourceUI>("BadgeStoneSourceUI");
}

}  // namespace vuro
