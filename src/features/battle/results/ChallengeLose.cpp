/*
 * Fills the window of a lost fight with a verdict and up to three lines of advice. advice() first
 * collects what the player has neglected, then general tips, and cuts the list from the end, so
 * the order of adding is the order of importance.
 */
#include "features/battle/results/ChallengeLose.h"

#include <ranges>

#include "core/constants/Items.h"
#include "features/quickuse/Offers.h"
#include "model/items/BackpackData.h"
#include "model/pets/PetInfoData.h"
#include "model/pets/StarGeneralData.h"
#include "model/skills/JobSkills.h"

namespace vuro {

namespace {

constexpr int kMostLines = 3;
constexpr int kManyRaises = 10;  // fewer hardly turn a fight
constexpr std::string_view kRaise = "还有技能可以提升，升级技能后再战。";

// What has been left undone, when it weighs much, and how to fight better.
std::string advice() {
    std::vector<std::string> lines;
    if (const auto piece = gearWorthWearing())
        lines.push_back(valueToString("背包里的", piece->row->name, "还没穿上，换好装备再战。"));
    if (const ItemList souls = BackpackData::getItemListByItemType(g_ITEM_TYPE_UNLOCK_HELPER); !souls.empty())
        lines.push_back(
            valueToString("背包里的", ItemsConf::getItemsDataByItemId(souls[0].id)->name, "还没使用，请出星将再战。"));
    const int raises = JobSkills::priceOfAll().points;
    if (raises >= kManyRaises) lines.emplace_back(kRaise);
    const PetInfoData& pets = PetInfoData::getInstance();
    if (pets.g_PET_FIGHT_OID() == 0 && !pets.beasts().empty()) lines.emplace_back("召唤兽还没有参战，带上它再战。");
    // Taken before the general tips are added, since after them the list is never empty.
    const bool hasNeglected = !lines.empty();

    // Added unconditionally, which is why lines[0] below always exists.
    lines.emplace_back("亲手选招，先集中打倒最碍事的对手，胜算比自动更大。");
    const StarGeneralData& generals = StarGeneralData::getInstance();
    if (generals.getFightList(generals.currId) != StarGeneralData::LineUp{})
        lines.emplace_back("点助战再选他，星将也会先打他。");
    // With nothing neglected, even a few possible raises, 1 to 9, are worth a line.
    if (!hasNeglected) lines.emplace_back(raises > 0 ? kRaise : "提升技能、打造装备、培养召唤兽，都能让你更强。");

    std::string text = lines[0];
    // With four things neglected the fourth and all general tips drop out; with one, two tips
    // still fit.
    for (const std::string& line : lines | std::views::drop(1) | std::views::take(kMostLines - 1)) text += "\n" + line;
    return text;
}

}  // namespace

void ChallengeLose::redraw() {
    setText("txtVerdict", valueToString(battleTypeName(battleType_), "失败"));
    setText("txtAdvice", advice());
}

}  // namespace vuro
