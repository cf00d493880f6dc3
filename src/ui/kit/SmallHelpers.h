#pragma once

#include <string>

#include "engine/widget/Widget.h"

namespace vuro {

// A template from the layout "BaseUnit", with its children hidden, to be cloned. Null when there is none.
const Widget* getBaseUnit(std::string_view name);

// With `lock`, the selected tab takes no touches.
void setTabBtnStatusFnt(Widget* tab, std::string_view labelName, bool selected, bool lock = true);

// The badge of a pet's type or a role's class. Form: 0 plain, g_PLAYER_XING_SHEN_TYPE star spirit, any other
// transformed.
std::string getIconByPMType(int body, int form = 0);
std::string getIconByPMSmallType(int body, int form = 0);

// A cloak has eight stars to a tier.
struct CloakGrade {
    int tier = 0, star = 0;
    bool operator==(const CloakGrade&) const = default;
};
constexpr CloakGrade ChangePFJieStar(int stars) {
    return stars <= 0 ? CloakGrade() : CloakGrade{(stars - 1) / 8, (stars - 1) % 8 + 1};
}

constexpr std::pair<int, int> getHightLowBit(int64_t value) {
    return {static_cast<int>(value >> 16 & 0xFFFF), static_cast<int>(value & 0xFFFF)};
}

}  // namespace vuro
