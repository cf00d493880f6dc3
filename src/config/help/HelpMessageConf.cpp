#include "config/help/HelpMessageConf.h"

#include "config/Table.h"

namespace vuro::HelpMessageConf {
namespace {

constexpr std::string_view kPetCultivation = "SummonerDisciplineSkills";

#define CULTIVATION(name, effect)                             \
    "<color=0x630c00ff>召唤兽修炼</color>\n" name "：" effect \
    "\n1、修炼对你的所有召唤兽生效。\n2、修炼等级越高，效果越强。"
constexpr Row kRows[] = {
    {1, kPetCultivation, "110001", CULTIVATION("物伤加成", "提高召唤兽造成的物理伤害")},
    {2, kPetCultivation, "110002", CULTIVATION("魔伤加成", "提高召唤兽造成的法术伤害")},
    {3, kPetCultivation, "110003", CULTIVATION("物伤减免", "降低召唤兽受到的物理伤害")},
    {4, kPetCultivation, "110004", CULTIVATION("魔伤减免", "降低召唤兽受到的法术伤害")},
    {5, kPetCultivation, "110005", CULTIVATION("封印概率", "提高召唤兽封印敌人的概率")},
    {6, kPetCultivation, "110006", CULTIVATION("封印抗性", "降低召唤兽被封印的概率")},
    {7, kPetCultivation, "110007", CULTIVATION("速度", "提高召唤兽的灵巧度")},
    {8, kPetCultivation, "110008", CULTIVATION("治疗效果", "提高召唤兽的治疗效果")},
    {9, kPetCultivation, "110009", CULTIVATION("生命上限", "提高召唤兽的生命上限")},
};
#undef CULTIVATION
static_assert(Table::isNumbered(kRows, &Row::helpId));

}  // namespace

std::optional<std::string_view> getHelpMsg(int helpId) {
    const Row* row = Table::numbered(kRows, helpId);
    return row ? std::optional(row->helpMsg) : std::nullopt;
}

std::optional<std::string_view> getHelpTypeMsg(std::string_view type, std::string_view subKey) {
    for (const Row& row : kRows) {
        if (row.typeInfo == type && row.subInfo == subKey) return row.helpMsg;
    }
    return std::nullopt;
}

}  // namespace vuro::HelpMessageConf
