/*
 * Generates the regular lines of equipment for roles and pets, and the accessories, from slot,
 * tier and job. For roles, forEachPiece walks the valid combinations, kPieces stores their texts,
 * and kRoleRows turns them into rows; pet gear takes the same path through kPetNames and
 * kPetProperties. Texts are built before rows because rows hold views of them. The three blocks
 * are joined in ascending order of id.
 */
#include "config/items/equipment/EquipLines.h"
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

using namespace EquipLines;

constexpr int kSlots = std::size(kSlotWords);
constexpr Text kDescBySlot[kSlots] = {"护住顶门，邪术便难以侵入心神。",   "量身裁就，刀枪难入。",
                                      "千锤百炼而成，握在手中隐隐作鸣。", "束在腰间，气血为之一振。",
                                      "腕上有了它，出手又稳又准。",       "穿上它翻山越岭，如履平地。"};
constexpr Text kDescByPetSlot[kPetSlots] = {"系着护身的灵铃，召唤兽戴上便精神十足。", "依照兽形打成的甲片，又轻又韧。",
                                            "绣满符文的带子，能激起召唤兽的凶性。", "绑在腿上，腾挪更加轻快。"};

// Tiers 0 and 1 give quality 0, tiers 2 to 4 give 1, tiers 5 to 7 give 2, and so on.
constexpr int usualQuality(int tier) { return (tier + 1) / 3; }

// Clothes of the lowest tier are left out: their ids are those of the first weapons.
constexpr void forEachPiece(auto take) {
    // Job 0 stands for the slots that the jobs share; jobs from 1 up take just clothes and
    // weapons. The nesting of job, slot and tier also sets the order of the rows, which has to
    // follow the ids.
    for (int job = 0; job <= kJobClasses; ++job) {
        for (int slot = 0; slot < kSlots; ++slot) {
            const bool ofAJob = slot == g_EQUIP_CLOTH || slot == g_EQUIP_WEAPON;
            if (ofAJob != (job > 0)) continue;
            for (int tier = slot == g_EQUIP_CLOTH ? 1 : 0; tier < kTiers; ++tier) take(EquipKind{job, slot, tier});
        }
    }
}

constexpr RowText propertiesOf(EquipKind kind) {
    constexpr Text kNames[] = {"生命值", "",       "技能值", "攻击力", "防御力",
                               "精神力", "坚韧度", "灵巧度", "命中率", "闪避率"};
    // Index of the attribute that kNames starts with, so attribute 9 reads entry 3, 攻击力.
    constexpr int kFirstNamed = 6;
    RowText text;
    const auto ranges = attributesOf(kind, usualQuality(kind.tier));
    // Shows just the leading ranges, as many as there are main attributes, each by its lowest
    // value.
    for (const auto& [index, lowest, highest] : std::span(ranges.begin(), mainAttributes(kind).size()))
        text = RowText(text.view(), text.empty() ? "" : "<br>", kNames[index - kFirstNamed], " +", lowest);
    return text;
}

// Owns the texts that the rows view.
struct Piece {
    EquipKind kind;
    RowText name, properties;
};

constexpr auto kPieces = [] {
    // The size must match the calls made by forEachPiece: kTiers for each shared slot, and for
    // each job kTiers weapons plus one garment fewer. With too small a count, the write past the
    // end fails to compile.
    std::array<Piece, (kSlots - 2) * kTiers + kJobClasses*(2 * kTiers - 1)> pieces;
    auto next = pieces.begin();
    forEachPiece([&](EquipKind kind) { *next++ = {kind, nameOf(kind), propertiesOf(kind)}; });
    return pieces;
}();

// The piece is taken by reference so that the views point into kPieces; a copy would be gone after
// the call.
constexpr auto kRoleRows = itemsOf(kPieces, [](const Piece& piece) {
    const EquipKind kind = piece.kind;
    return equipment(kind.itemId(), piece.name, usualQuality(kind.tier), kind.slot, kind.level(), kind.job,
                     piece.properties, kDescBySlot[kind.slot]);
});

constexpr auto kPetNames =
    Table::make<kPetSlots * kPetTiers>([](int i) { return petPieceName(i / kPetTiers + 1, i % kPetTiers); });

constexpr auto kPetProperties = Table::make<kPetNames.size()>([](int i) {
    constexpr Text kNames[kPetSlots] = {"生命值", "防御力", "攻击力", "灵巧度"};
    constexpr int kPercentOfLevel[kPetSlots] = {600, 100, 100, 50};
    const int slot = i / kPetTiers;
    // Multiplying comes first, since 50 / 100 alone would be 0. At level 40, 600 percent gives
    // +240 and 50 percent gives +20.
    return RowText(kNames[slot], " +", petPieceLevel(i % kPetTiers) * kPercentOfLevel[slot] / 100);
});

constexpr auto kPetRows = Table::make<kPetNames.size()>([](int i) {
    // Pet slots count from 1 in ids and rows, but the text tables start at 0, hence the slot - 1
    // below.
    const int slot = i / kPetTiers + 1, tier = i % kPetTiers;
    return petEquipment(petPieceId(slot, tier), kPetNames[i], 1 + tier / 2, slot, petPieceLevel(tier),
                        kPetProperties[i], kDescByPetSlot[slot - 1]);
});

constexpr auto kAccessoryRows = Table::make<2 * kAccessoriesASlot>([](int i) {
    const int slot = i / kAccessoriesASlot, number = i % kAccessoriesASlot;
    return accessory(
        accessoryId(slot, number), kAccessoryNames[slot][number], g_ITEM_QUALITY_SHEN_GONG, slot, g_ShiPinOpen, "",
        slot == 0 ? "戴在指间，出手便多三分力道。可以升星、洗炼。" : "贴身佩戴，能替主人挡灾。可以升星、洗炼。");
});

constexpr auto kRows = joined(kRoleRows, kPetRows, kAccessoryRows);
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kEquipmentLineRows = kRows;

}  // namespace vuro::itemKinds
