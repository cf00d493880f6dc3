/*
 * Turns numbers for jobs, equipment, qualities and pet grades into the words and colours shown to
 * players. Most word lists go through wordOf, which checks the range, and each caller decides what
 * stands in for a missing word: nothing, an empty text or a question mark. Job names are the
 * exception, since their number is forced into range.
 */
#include "config/names/Vocabulary.h"

#include "base/Value.h"
#include "config/Table.h"
#include "config/combat/JobConf.h"
#include "core/constants/Items.h"
#include "core/constants/Missions.h"
#include "core/constants/Player.h"

namespace vuro::Func {
namespace {

struct JobNames {
    std::string_view hero, starGod, plain;
};
constexpr JobNames kJobNames[] = {{"神威", "天威", "天兵"}, {"神火", "炎煌", "赤焰"}, {"神羽", "仙羽", "羽芒"},
                                  {"神音", "天音", "清弦"}, {"神算", "天机", "策士"}, {"武狂", "武神", "武师"},
                                  {"御灵", "仙灵", "巫灵"}};

constexpr std::string_view kSlots[] = {"头盔", "衣服", "武器", "腰带", "护腕", "鞋子"};
constexpr std::string_view kClothes[] = {"战铠", "道服", "轻甲", "医袍", "道袍"};
constexpr std::string_view kWeapons[] = {"剑", "杖", "弓", "葫芦", "铃铛"};
constexpr std::string_view kSkillQualities[] = {"绿", "蓝", "紫", "橙", "金"};
constexpr std::string_view kPetGrades[] = {"筑基", "金丹", "元婴", "化神", "大乘", "飞升"};

struct QualityColor {
    int id;
    Color color;
};
// The ids have gaps, so colours are searched by id and not taken by position; quality 6, for
// example, has none.
constexpr QualityColor kQualityColors[] = {{0, {255, 246, 200}}, {1, {96, 250, 21}},   {2, {67, 190, 253}},
                                           {3, {254, 84, 252}},  {4, {255, 143, 10}},  {5, {255, 205, 0}},
                                           {7, {3, 224, 63}},    {49, {51, 102, 205}}, {50, {78, 33, 16}},
                                           {88, {105, 55, 15}},  {89, {215, 98, 2}}};
static_assert(Table::isSorted(kQualityColors));

// The words are numbered from `first`.
std::optional<std::string_view> wordOf(std::span<const std::string_view> words, int first, int number) {
    if (number < first || number - first >= std::ssize(words)) return std::nullopt;
    return words[number - first];
}

}  // namespace

std::string_view getJobName(int jobId, int form) { return getNameByJob(jobClassOf(jobId), form); }

std::string_view getNameByJob(int jobClass, int form) {
    // A class below 1 gets the names of the first job and one above 7 those of the last, so the
    // index stays inside the table.
    const JobNames& names = kJobNames[std::clamp<int>(jobClass, 1, std::size(kJobNames)) - 1];
    return form == 1 ? names.hero : form == g_PLAYER_XING_SHEN_TYPE ? names.starGod : names.plain;
}

std::string parseTypeAndJob(int equipType, int level) {
    const auto slot = wordOf(kSlots, g_EQUIP_CAP, equipType);
    // An unknown type stays visible as its number after a question mark, as in "40级?99".
    return valueToString(level, "级", slot ? std::string(*slot) : valueToString("?", equipType));
}

// Clothes and weapons are named by job, other parts by slot. Only five jobs have words here, so a
// later class gets an empty text for these two.
std::string_view getEquipPosName(int subType, int jobClass) {
    switch (subType) {
        case g_ITEM_SUBTYPE_YI_FU: return wordOf(kClothes, g_ITEM_JIAN_XIA, jobClass).value_or("");
        case g_ITEM_SUBTYPE_WU_QI: return wordOf(kWeapons, g_ITEM_JIAN_XIA, jobClass).value_or("");
        default: return wordOf(kSlots, g_ITEM_SUBTYPE_TOU_KUI, subType).value_or("");
    }
}

std::optional<Color> getColorByQuality(int quality) {
    const QualityColor* row = Table::find(kQualityColors, quality);
    return row ? std::optional(row->color) : std::nullopt;
}

std::optional<std::string_view> getSkillTips(int quality) { return wordOf(kSkillQualities, 2, quality); }

std::optional<std::string_view> getPetQua(int grade) { return wordOf(kPetGrades, 0, grade); }

// Side 0 takes the odd positions, and any other value the even ones.
std::array<int, 3> getPetPosIndex(int side) { return side == 0 ? std::array{1, 3, 5} : std::array{2, 4, 6}; }

// Normal and elite missions of a sort fall together, and an unknown type counts as normal.
int judgeMissionType(int missionType) {
    switch (missionType) {
        case g_MISSION_TYPE_NORMAL_BOSS:
        case g_MISSION_TYPE_ELITE_BOSS: return g_MISSION_BOSS;
        case g_MISSION_TYPE_NORMAL_HIDE:
        case g_MISSION_TYPE_ELITE_HIDE: return g_MISSION_HIDE;
        default: return g_MISSION_NORMAL;
    }
}

}  // namespace vuro::Func
