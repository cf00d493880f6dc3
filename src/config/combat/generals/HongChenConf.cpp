/*
 * Builds the starting records of a general's trial: its levels, skill limits and skins. All three
 * lookups read the same row and return nothing if the general has none, as with 20002 and 20008.
 * The rest of each answer comes from values common to all generals.
 */
#include "config/combat/generals/HongChenConf.h"

#include "base/Value.h"
#include "config/Table.h"

namespace vuro {
namespace {

// One row serves the three tables.
struct Trial {
    int id;  // the general
    int storyId, skill1, skinDefault;
    int limit1 = 5, skill2 = 0, limit2 = 6;
};

constexpr Trial kTrials[] = {
    {20000, 301, 80256, 1000104}, {20001, 309, 80247, 1000113}, {20003, 304, 80244, 1000114},
    {20004, 311, 80263, 1000108}, {20005, 307, 80240, 1000106}, {20006, 305, 80240, 1000112},
    {20007, 308, 80238, 1000105}, {20009, 312, 80244, 1000102}, {20010, 313, 80220, 1000101},
    {20011, 314, 80248, 1000134}, {20012, 310, 80228, 1000110}, {20013, 306, 80252, 1000103},
};
static_assert(Table::isSorted(kTrials));

// The same for every general.
constexpr std::string_view kLevelNumerals[] = {"壹", "贰", "叁", "肆", "伍"};
constexpr int kLevelMaxPoint = 1200;
constexpr int kSharedSkin = 1000230;

}  // namespace

std::optional<TrialRecord> HongChenLiLianCnf::getInfoByHeroId(int general) {
    const Trial* trial = Table::find(kTrials, general);
    if (!trial) return std::nullopt;
    TrialRecord record{.storyId = trial->storyId};
    // Numeral and number advance together, so the first title ends in 壹 and its description in 1.
    for (int level = 1; std::string_view numeral : kLevelNumerals)
        record.listData.push_back({valueToString("星将试炼·", numeral), valueToString("星将试炼等级达到", level++)});
    return record;
}

// Levels above the fifth get the same maximum too; there is no upper check.
int HongChenLiLianCnf::getLvMaxPoint(int level) { return level > 0 ? kLevelMaxPoint : 0; }

std::optional<TrialSkillLimits> hongChenSkillLimitCnf::getSkillLimitById(int general) {
    const Trial* trial = Table::find(kTrials, general);
    if (!trial) return std::nullopt;
    // The second number starts at 0 because nothing is used yet. General 20000 gets "80256" with
    // limit 5 and "0" with limit 6.
    return TrialSkillLimits{{std::to_string(trial->skill1), {trial->limit1, 0}},
                            {std::to_string(trial->skill2), {trial->limit2, 0}}};
}

std::optional<TrialSkins> hongChenSkinDataCnf::getSkinDataById(int general) {
    const Trial* trial = Table::find(kTrials, general);
    if (!trial) return std::nullopt;
    // General 20000 gets "1000104<>1000230", its own skin before the shared one.
    return TrialSkins{valueToString(trial->skinDefault, "<>", kSharedSkin), trial->skinDefault};
}

}  // namespace vuro
