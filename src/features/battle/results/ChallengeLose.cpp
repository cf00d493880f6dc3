#include "features/battle/results/ChallengeLose.h"

#include "features/quickuse/Offers.h"
#include "model/pets/PetInfoData.h"
#include "model/skills/JobSkills.h"

namespace vuro {

namespace {

// All that the player has left undone.
std::string advice() {
    std::string lines;
    const auto add = [&](std::string_view line) { lines += valueToString(lines.empty() ? "" : "\n", line); };
    if (const auto piece = gearWorthWearing())
        add(valueToString("背包里的", piece->row->name, "还没穿上，换好装备再战。"));
    if (JobSkills::CheckCanLevelUp()) add("还有技能可以提升，升级技能后再战。");
    const PetInfoData& pets = PetInfoData::getInstance();
    if (pets.g_PET_FIGHT_OID() == 0 && !pets.beasts().empty()) add("召唤兽还没有参战，带上它再战。");
    return lines.empty() ? "提升技能、打造装备、培养召唤兽，都能让你更强。" : lines;
}

}  // namespace

void ChallengeLose::redraw() {
    setText("txtVerdict", valueToString(battleTypeName(battleType_), "失败"));
    setText("txtAdvice", advice());
}

}  // namespace vuro
