/*
 * Holds the one shared set of handles to the fight screen's widgets, with helpers for scaled
 * places, image paths and the filling of a skill cell. The set is made at the first call of
 * combatUI(), and callers read their parent widgets from it. A skill cell comes from
 * getUnitWidget() and is then filled by showSkill(), which looks up the skill's row and its caster
 * by itself.
 */
#include "features/battle/panel/CombatWidgets.h"

#include "config/combat/SkillsConf.h"
#include "config/world/BodyIds.h"
#include "core/state/SafeArea.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/io/Files.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/Picking.h"

namespace vuro {

namespace {

constexpr Color kAffordable{255, 244, 209}, kTooCostly{255, 0, 0}, kCooling{110, 110, 110};

}  // namespace

CombatWidgets& combatUI() {
    static CombatWidgets widgets;
    return widgets;
}

float fightScale() { return startup().g_FightScale; }

// The margins are used as they are and only the offset is scaled: at scale 2, (-30, 50) lies 60
// left of the corner and 100 above it.
Vec2 fromBottomRight(Vec2 offset) {
    const SafeArea& margins = safeArea();
    return Vec2(Director::windowSize().width - margins.g_RIGHT_EMPTY_WIDTH, margins.g_BOTTOM_EMPTY_HEIGHT) +
           offset * fightScale();
}

FightButtonInfo g_FightBtnInfo(int code) {
    constexpr std::string_view kNames[] = {"gongji",   "fangyu",   "buzhou", "jineng", "daoju",
                                           "zhaohuan", "zhaohuan", "taobao", "fangyu", "zidong"};
    // The code serves as an index without a check, so it must be one of the ten from E_ATTACK on.
    // E_ATTACK gives btn_gongji.png and btn_gongji1.png.
    const std::string stem = valueToString("godui/fight/btn_", kNames[code - E_ATTACK]);
    return {stem + ".png", stem + "1.png", 1 << code};
}

std::string skillIconPath(int icon) { return valueToString("skillIcon/", icon, ".png"); }

std::string portraitPath(int64_t body, int fallback) {
    // Ids below kBody3DBase are raised by it before the file is looked for; the fallback is taken
    // as given.
    const std::string path = valueToString("roleIcon/", body < kBody3DBase ? body + kBody3DBase : body, ".png");
    return Files::exists(path) ? path : valueToString("roleIcon/", fallback, ".png");
}

Ref<Widget> getUnitWidget() { return requireLayout("FightSkillsUint"); }

void showSkill(Widget& cell, int kind, const SlotSkill& skill) {
    const SkillRow& row = SkillsConf::getSkillById(skill.id);
    const TFighter* caster = TCombatUI::fighterOf(kind);
    const bool cools = skill.cd > 0;
    auto& icon = *cell.find<ImageView>("icon");
    if (!icon.load(skillIconPath(row.icon))) icon.load("newui/base/skillGrid.png");
    icon.setTint(cools ? kCooling : kWhite);
    auto& name = *cell.find<Label>("txtName");
    name.setText(row.name);
    // The name's colour tells the cost and the icon's tint the cool-down, independently. Without a
    // caster the skill is weighed against 0 sp.
    name.setColor(TCombat::isSpellCanUse(skill.level, row, caster ? caster->cursp : 0) ? kAffordable : kTooCostly);
    cell.find<Label>("txtCD")->setText(cools ? "冷却" : "");
    cell.find<Label>("txtCD2")->setText(cools ? valueToString(skill.cd, "回合") : "");
}

Ref<Widget> requireLayout(std::string_view name) {
    Ref<Widget> layout = loadLayout(name);
    if (!layout) throw std::runtime_error(valueToString("the fight needs its layout ", name));
    return layout;
}

}  // namespace vuro
