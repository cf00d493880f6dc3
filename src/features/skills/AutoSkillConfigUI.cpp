#include "features/skills/AutoSkillConfigUI.h"

#include <algorithm>

#include "config/combat/SkillsConf.h"
#include "engine/Tap.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/JobSkills.h"
#include "model/skills/ObjSkillData.h"
#include "ui/kit/baseFunc.h"
#include "ui/list/ReusingGrid.h"
#include "ui/page/OnTap.h"

namespace vuro {
namespace {

constexpr Size kRowPitch{268, 80};
constexpr float kIconScale = 0.86f;

std::vector<int> castableSkills() {
    std::vector<int> ids;
    const auto* own = ObjSkillData::getInstance().getSkillInfoByOid(OwnPlayer::getInstance().oid());
    if (!own) return ids;
    for (const auto& [id, skill] : *own) {
        const SkillRow* row = SkillsConf::find(id);
        if (row && row->mtype == 1 && row->ws == 0 && skill.level > 0) ids.push_back(id);
    }
    return ids;
}

void toggle(int skillId) {
    lastTapCountsOnce = true;
    std::vector<int> order = JobSkills::autoSkills();
    if (std::erase(order, skillId) == 0) order.push_back(skillId);
    JobSkills::requestAutoSkills(order);
}

void fillRow(Widget& row, int skillId) {
    const std::vector<int>& order = JobSkills::autoSkills();
    const auto place = std::ranges::find(order, skillId);
    const bool chosen = place != order.end();
    row.setName(valueToString("auto", skillId));
    row.find<Widget>("name")->setText(SkillsConf::getSkillById(skillId).name);
    row.find<Widget>("level")->setText(chosen ? valueToString("第", place - order.begin() + 1, "个") : "未选");
    row.find("icon")->removeChildren();
    baseFunc::createSkillIcon(row.find("icon"), skillId, {.scale = kIconScale});
    static_cast<Button&>(row).setSelected(chosen);
    onTap(row, [skillId] { toggle(skillId); });
}

}  // namespace

AutoSkillConfigUI::AutoSkillConfigUI() : Page("AutoSkillConfigUI") {
    button("btnClear", [] { JobSkills::requestAutoSkills({}); });
}

void AutoSkillConfigUI::AfterCreate() {
    known_ = castableSkills();
    TableViewWrap* rows = InitGrid(
        get("skills"), &known_, kRowPitch, [] { return loadLayout("SkillRow"); },
        [this](Widget& row, int index) { fillRow(row, known_[index]); });
    const auto redraw = [this, rows] {
        rows->Update();
        get("btnClear").setEnabled(!JobSkills::autoSkills().empty());
    };
    watch(JobSkills::autoSkillsChanged, redraw);
    redraw();
}

}  // namespace vuro
