#include "ui/kit/SmallHelpers.h"

#include <array>
#include <map>

#include "config/combat/PetsConf.h"
#include "config/world/BodyIds.h"
#include "core/constants/Player.h"
#include "engine/io/Files.h"
#include "engine/layout/Layout.h"
#include "engine/widget/BitmapLabel.h"
#include "engine/widget/Button.h"

namespace vuro {

namespace {

// Stems: plain, star spirit, transformed.
std::string petBadge(int body, int form, const std::array<const char*, 3>& stems, const char* fallback) {
    const PetRow* pet = PetsConf::getInfoByBodyid(body);
    const int role = roleNumber(body);
    if (!pet && role == 0) return fallback;
    const char* stem = stems[form == 0 ? 0 : form == g_PLAYER_XING_SHEN_TYPE ? 1 : 2];
    const std::string path = valueToString("godui/pet/", stem, pet ? pet->petType : (role + 1) / 2, ".png");
    return Files::exists(path) ? path : fallback;
}

}  // namespace

const Widget* getBaseUnit(std::string_view name) {
    static auto& g_BaseUnit = *new std::map<std::string, Ref<Widget>, std::less<>>;
    if (const auto known = g_BaseUnit.find(name); known != g_BaseUnit.end()) return known->second.get();
    const Ref<Widget> layout = loadLayout("BaseUnit");
    Widget* unit = layout ? layout->find<Widget>(name) : nullptr;
    if (!unit) return nullptr;
    for (Node* child : unit->children()) child->setVisible(false);
    unit->setAnchor({0.5, 0.5});
    unit->setPosition(unit->size().center());
    g_BaseUnit.emplace(name, std::static_pointer_cast<Widget>(unit->detach()));
    return unit;
}

void setTabBtnStatusFnt(Widget* tab, std::string_view labelName, bool selected, bool lock) {
    if (!tab) return;
    auto* button = dynamic_cast<Button*>(tab);
    button ? button->setSelected(selected) : tab->setHighlighted(selected);
    if (lock) tab->setTouchEnabled(!selected);
    if (auto* label = tab->find<BitmapLabel>(labelName))
        label->setFontFile(selected ? "godui/fnt/tab06.fnt" : "godui/fnt/tab05.fnt");
}

std::string getIconByPMType(int body, int form) {
    return petBadge(body, form, {"status_big", "statuspm2_big", "statuspm_big"}, "godui/pet/status_big1.png");
}

std::string getIconByPMSmallType(int body, int form) {
    return petBadge(body, form, {"petType", "petTypepm2_", "petTypepm"}, "godui/pet/petTypepm1.png");
}

}  // namespace vuro
