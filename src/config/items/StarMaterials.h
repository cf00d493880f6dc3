/*
 * Lays out the ids of the star materials and builds the table of their names, recipes and dropping
 * stages from that layout. A quality takes 13 ids in a row, six scrolls, six essences and one
 * sand, so quality 0 holds 1000 to 1012 and quality 1 starts at 1013. The table follows the ids,
 * and a material's index is its id less 1000.
 */
#pragma once

#include "config/items/EquipConf.h"
#include "config/items/equipment/EquipLines.h"

namespace vuro {

// What star equipment is raised with. Each of three qualities has a scroll and an essence for each slot, and a sand.
namespace StarMaterials {

inline constexpr int kSlots = std::size(EquipLines::kSlotWords), kQualities = 3, kAQuality = 2 * kSlots + 1;

constexpr int scroll(int quality, int slot) { return 1000 + kAQuality * quality + slot; }
constexpr int essence(int quality, int slot) { return scroll(quality, slot) + kSlots; }
constexpr int sand(int quality) { return scroll(quality, 2 * kSlots); }

struct Material {
    int id = 0, quality = 0;
    RowText name;
    SmallList<MaterialNeed, 4> madeOf;
    SmallList<DroppingStage, 2> stages;
};

constexpr SmallList<DroppingStage, 2> stagesOf(int slot) {
    switch (slot) {
        case g_EQUIP_CLOTH:
        case g_EQUIP_WEAPON: return {{100009, "英灵问世·景阳猛虎"}, {100018, "英灵问世·景阳猛虎(精英)"}};
        case g_EQUIP_ARMGUARD:
        case g_EQUIP_SHOE: return {{100012, "英灵问世·雪岭悲歌"}, {100019, "英灵问世·雪岭悲歌(精英)"}};
        default: return {{100006, "英灵问世·酒肉和尚"}, {100017, "英灵问世·酒肉和尚(精英)"}};
    }
}

inline constexpr auto kAll = Table::make<kQualities * kAQuality>([](int i) {
    constexpr std::string_view kColours[kQualities] = {"白色", "绿色", "蓝色"};
    // The second remainder folds an essence back onto its slot: 1020 has i = 20, 20 % 13 = 7 and 7
    // % 6 = 1. A sand lands on slot 0.
    const int quality = i / kAQuality, slot = i % kAQuality % kSlots, below = quality - 1;
    const std::string_view colour = kColours[quality], piece = EquipLines::kSlotWords[slot];
    Material each{scroll(0, 0) + i, quality};
    if (each.id == scroll(quality, slot)) {
        each.name = {colour, piece, "卷轴"};
        each.madeOf = {{scroll(below, slot), 2}, {sand(below), 1}};
    } else if (each.id == essence(quality, slot)) {
        each.name = {colour, piece, "精华"};
        each.madeOf = {{essence(below, slot), 3}};
    } else {
        each.name = {colour, "星砂"};
        // Three sands of quality 0 make one of quality 1, but two of those make one of quality 2.
        each.madeOf = {{sand(below), 4 - quality}};
    }
    // Nothing lies below quality 0, so the recipe written above, whose ids fall under 1000, is
    // emptied and stages take its place.
    if (quality == 0) {
        each.madeOf = {};
        each.stages = stagesOf(slot);
    }
    return each;
});

}  // namespace StarMaterials

}  // namespace vuro
