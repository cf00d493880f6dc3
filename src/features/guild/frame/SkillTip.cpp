/*
 * Puts a skill's picture into a cell and lets touches scale it; when a touch ends, the listener
 * hands the skill to showTip(), which fills the shared tip window.
 */
#include "features/guild/frame/SkillTip.h"

#include "config/combat/SkillsConf.h"
#include "engine/widget/ImageView.h"
#include "ui/cells/SkillTexts.h"
#include "ui/tips/TipsUI.h"

namespace vuro {

namespace {

constexpr float kTipWidth = 250;

void showTip(const SkillRow& skill, float x) {
    constexpr std::string_view kInk = "<color=0x630c00ff>";
    std::string effect = SkillTexts::describe(skill.id, 1);
    // Each search starts from the front again; the loop ends because the white tag never matches
    // the ink tag.
    for (size_t at; (at = effect.find(kInk)) != effect.npos;) effect.replace(at, kInk.size(), "<color=0xFFFFFFFF>");
    TipsUI& tip = TipsUI::getInstance();
    if (tip.Show()) tip.InitData(valueToString("#yellow", skill.name, "\n#white", effect), kTipWidth, {}, x);
}

}  // namespace

void showSkillWithTip(Widget& cell, int skillId, SkillTipOptions options) {
    const SkillRow* skill = SkillsConf::find(skillId);
    ImageView& icon = *cell.find<ImageView>("imgIcon");
    if (skill && !icon.load(valueToString("skillIcon/", skill->icon, ".png"))) icon.load("skillIcon/0.png");
    // The listener keeps the pointer, not a copy, so the row has to outlive the cell. With an
    // unknown id it is null: the icon still scales, but no tip opens.
    cell.onTouch([skill, options](Widget& touched, TouchPhase phase) {
        const bool held = phase == TouchPhase::Began || phase == TouchPhase::Moved;
        touched.find("imgIcon")->setScale(held ? options.pressedScale : 1);
        if (skill && phase == TouchPhase::Ended) showTip(*skill, options.x);
    });
}

}  // namespace vuro
