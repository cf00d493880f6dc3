#include "features/battle/results/ChallengeLose.h"

#include "features/quickuse/Offers.h"
#include "model/pets/PetInfoData.h"
#include "model/pets/StarGeneralData.h"
#include "model/skills/JobSkills.h"

namespace vuro {

namespace {

constexpr int kManyRaises = 10;  // fewer hardly turn a fight
constexpr std::string_view kRaise = "还有技能可以提升，升级技能后再战。";

// What has been left undone, when it weighs much; else how to fight better.
std::string advice() {
    std::string lines;
    const auto add = [&](std::string_view line) { lines += valueToString(lines.empty() ? "" : "\n", line); };
    if (const auto piece = gearWorthWearing())
        add(valueToString("背包里的", piece->row->name, "还没穿上，换好装备再战。"));
    const int raises = JobSkills::priceOfAll().points;
    if (raises >= kManyRaises) add(kRaise);
    const PetInfoData& pets = PetInfoData::getInstance();
    if (pets.g_PET_FIGHT_OID() == 0 && !pets.beasts().empty()) add("召唤兽还没有参战，带上它再战。");
    if (!lines.empty()) return lines;

    add("亲手选招，胜算比自动更大。");
    const StarGeneralData& generals = StarGeneralData::getInstance();
    if (generals.getFightList(generals.currId) != StarGeneralData::LineUp{}) add("点助战再选首领，星将会先打他。");
    add(raises > 0 ? kRaise : "提升技能、打造装备、培养召唤兽，都能让你更强。");
    return lines;
}

}  // namespace

void ChallengeLose::redraw() {
    setText("txtVerdict", valueToString(battleTypeName(battleType_), "失败"));
    setText("txtAdvice", advice());
}

}  // namespace vuro
