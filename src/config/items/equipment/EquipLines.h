#pragma once

#include <string_view>

#include "config/SmallList.h"
#include "config/items/RowRules.h"
#include "config/world/RowText.h"
#include "core/constants/Items.h"

namespace vuro {

// A role's equipment comes in lines, one for each slot and, for clothes and weapons, each job class. A line rises
// in tiers of ten levels. The item, recipe and star-up tables all follow from the lines.
struct EquipKind {
    int job = 0, slot = 0, tier = 0;  // job class; 0 for the slots that all share

    static constexpr EquipKind of(int itemId) { return {itemId / 1000 % 100, itemId / 100 % 10, itemId % 100}; }
    constexpr int itemId() const { return 100000 + 1000 * job + 100 * slot + tier; }
    constexpr int level() const { return tier == 0 ? 1 : 10 * tier; }
};

namespace EquipLines {

inline constexpr int kJobClasses = 7, kTiers = 12, kTopRecipeTier = 15, kQualities = 5;

inline constexpr std::string_view kTierWords[kTiers] = {"贪狼", "伏虎", "降龙", "麒麟", "地煞", "天罡",
                                                        "破军", "七杀", "神谕", "圣金", "玉虚", "星耀"};
inline constexpr std::string_view kSlotWords[] = {"头盔", "衣服", "武器", "腰带", "护腕", "鞋子"};
inline constexpr std::string_view kClothWords[kJobClasses] = {"战铠", "术服", "胄", "医袍", "道袍", "武服", "布衣"};

// clang-format off
inline constexpr std::string_view kWeaponNames[kJobClasses][kTiers] = {
    {"铁剑", "松纹剑", "吴钩", "鱼肠剑", "湛卢剑", "赤霄剑", "七星龙渊", "魏武青虹", "轩辕夏禹", "金霄凌云", "冲虚乘风", "星耀剑"},
    {"曲柳杖", "紫藤杖", "鹿角杖", "盘蛇杖", "引魂杖", "离火杖", "青玉镇邪", "末日审判", "玄天破邪", "灵天圣佑", "若虚法罗", "星耀杖"},
    {"弹弓", "桑木弓", "铁胎弓", "鹊画弓", "宝雕弓", "追星弓", "穿云逐月", "灭日九殇", "天羽流芳", "金乌耀日", "破虚裂穹", "星耀弓"},
    {"青皮葫芦", "百草葫芦", "悬壶", "甘露葫芦", "紫烟葫芦", "回春葫芦", "龙泽万世", "开阳泽世", "星穹圣泽", "金阳朔风", "灵虚普渡", "星耀葫芦"},
    {"黄铜铃", "清心铃", "镇妖铃", "三清铃", "落魂铃", "紫金铃", "天星追风", "混沌破日", "无极洪荒", "玄天圣宝", "清虚乾元", "星耀铃"},
    {"牛皮拳套", "铁指拳套", "虎爪拳套", "碎石拳套", "奔雷拳套", "金刚拳套", "九风拳套", "麒麟拳套", "疾风拳套", "破天圣武", "灭虚断魂", "星耀拳套"},
    {"竹骨扇", "檀香扇", "桃花扇", "鹤羽扇", "铁骨扇", "五火扇", "秋水无痕", "霜余淬血", "云渺星瀚", "金阙扶摇", "冥虚摄魄", "星耀扇"}};

// Rings from item 200000, necklaces from 201000.
inline constexpr int kAccessoriesASlot = 9;
inline constexpr std::string_view kAccessoryNames[2][kAccessoriesASlot] = {
    {"铂金对戒", "钻石对戒", "黄金对戒", "黑玉蛇戒", "骷髅魔戒", "神圣翠戒", "神泪之戒", "霹雳神戒", "玄灵古戒"},
    {"仗义之链", "肝胆相照", "同心项链", "水晶珠链", "五色香囊", "烈焰血璧", "六芒星印", "朱焰妖瞳", "九龙玉壁"}};
// clang-format on
constexpr int accessoryId(int slot, int number) { return 200000 + 1000 * slot + number; }

// A pet's equipment: slots 1 to 4, each in eight tiers from level 45.
inline constexpr int kPetSlots = 4, kPetTiers = 8;
constexpr int petPieceId(int slot, int tier) { return 190000 + 100 * slot + tier; }
constexpr int petPieceLevel(int tier) { return 45 + 10 * tier; }
constexpr RowText petPieceName(int slot, int tier) {
    constexpr std::string_view kEndings[kPetSlots] = {"项圈", "护甲", "护带", "护膝"};
    return {kTierWords[tier + 4], kEndings[slot - 1]};
}

constexpr RowText nameOf(EquipKind kind) {
    if (kind.tier >= kTiers) return "尚未配置";
    if (kind.slot == g_EQUIP_WEAPON) return kWeaponNames[kind.job - 1][kind.tier];
    return {kTierWords[kind.tier], kind.slot == g_EQUIP_CLOTH ? kClothWords[kind.job - 1] : kSlotWords[kind.slot]};
}

// A value that rises evenly with the tier, but for one bend.
struct Growth {
    int first = 0, last = 0, bendTier = 0, atBend = first;

    constexpr int at(int tier) const {
        return tier < bendTier ? Table::between(first, atBend, tier, bendTier)
                               : Table::between(atBend, last, tier - bendTier, kTopRecipeTier - bendTier);
    }
};

struct GrowingAttribute {
    int index = 0;
    Growth tenths;
};

constexpr SmallList<GrowingAttribute, 2> mainAttributes(EquipKind kind) {
    constexpr GrowingAttribute kAttack{9, {280, 4050}}, kHit{14, {245, 4835}}, kSpirit{11, {250, 3515, 4, 1115}},
        kSkillPoints{8, {480, 3985, 4, 1420}};
    switch (kind.slot) {
        case g_EQUIP_CAP: return {{12, {180, 2220}}};
        case g_EQUIP_CLOTH: return {{10, {280, 2490, 11, 1900}}};
        case g_EQUIP_BELT: return {{6, {715, 8200, 7, 4205}}};
        case g_EQUIP_ARMGUARD: return {{14, {123, 2415}}, {8, {240, 1990}}};
        case g_EQUIP_SHOE: return {{13, {60, 1300}}, {15, {200, 3650}}};
    }
    switch (kind.job) {
        case 2:
        case 4: return {kSpirit, kSkillPoints};
        case 5: return {kSpirit, {13, {45, 1105}}};
        case 7: return {kAttack, kSkillPoints};
        default: return {kAttack, kHit};
    }
}

// The base attribute that clothes add from quality 1 on.
constexpr AttributeRange clothBonus(EquipKind kind, int quality) {
    constexpr int kIndexByJob[kJobClasses] = {3, 4, 0, 1, 2, 0, 1};
    constexpr Growth kLowest[] = {{0, 8, 11, 6}, {0, 10, 11, 8}, {0, 12, 11, 9}, {0, 15, 11, 11}};
    constexpr Growth kHighest[] = {{1, 25, 11, 19}, {2, 31, 11, 23}, {2, 38, 11, 28}, {3, 47, 11, 35}};
    return {kIndexByJob[kind.job - 1], kLowest[quality - 1].at(kind.tier), kHighest[quality - 1].at(kind.tier)};
}

// What a piece of quality 0 to 4 gives. The first weapons (ids of tier-0 clothes) stand outside the lines.
constexpr SmallList<AttributeRange, 2> attributesOf(EquipKind kind, int quality) {
    constexpr int kLowestPercent[kQualities] = {80, 94, 116, 140, 170};
    constexpr int kHighestPercent[kQualities] = {90, 110, 134, 164, 200};
    const auto rangeOf = [&](const GrowingAttribute& attribute) {
        const int tenths = attribute.tenths.at(kind.tier);
        return AttributeRange{attribute.index, tenths * kLowestPercent[quality] / 1000,
                              tenths * kHighestPercent[quality] / 1000};
    };
    const auto main = mainAttributes(kind);
    if (main.size() == 2) return {rangeOf(main[0]), rangeOf(main[1])};
    if (kind.slot == g_EQUIP_CLOTH && quality > 0) return {rangeOf(main[0]), clothBonus(kind, quality)};
    return {rangeOf(main[0])};
}

}  // namespace EquipLines

}  // namespace vuro
