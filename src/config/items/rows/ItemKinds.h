/*
 * Provides constexpr builders that turn the few facts peculiar to an item into a full ItemRow.
 * Most of them form chains that start at goods, which sets type, bag tab, price and trade flags;
 * the later ones call an earlier builder and then overwrite or add fields, so a change to goods,
 * usable or equipment reaches the kinds built on it. Names and descriptions are passed as views,
 * so their texts must outlive the rows. itemsOf and joined build whole tables from such rows.
 */
#pragma once

#include "config/Table.h"
#include "config/items/rows/ItemRows.h"
#include "core/constants/Items.h"
#include "core/constants/Player.h"

// What the rows of each kind of item have in common. Only for the files of this folder.
namespace vuro::itemKinds {

using Text = std::string_view;

// An item type, passed on by petGoods; the bag tab for pets is kPets below.
inline constexpr int kPetGoods = 3;
// Bits for the tabs of the bag in which an item appears, combined with |: a material has 1 | 16 =
// 17.
inline constexpr int kAll = 1, kGear = 2, kStones = 4, kCards = 8, kMaterials = 16, kConsumables = 32, kPets = 64;

// Quality 0 gives 100, quality 1 gives 400 and quality 3 gives 1600.
constexpr int usualPrice(int quality) { return 100 * (quality + 1) * (quality + 1); }

// The base of most kinds. The price depends on quality alone, so a kind with another price must
// set both price fields afterwards.
constexpr ItemRow goods(int id, Text name, int quality, int type, Text typeDesc, Text desc, int tab = kMaterials) {
    return {.id = id,
            .name = name,
            .type = type,
            .typeDesc = typeDesc,
            .quality = quality,
            .desc = desc,
            .backType = kAll | tab,
            .offerPrice = usualPrice(quality),
            .recoveryPrice = usualPrice(quality),
            .recovery = 1,
            .sell = 1};
}

constexpr ItemRow material(int id, Text name, int quality, Text desc) {
    return goods(id, name, quality, g_ITEM_TYPE_XIAO_HAO, "材料", desc);
}

// What a merchant pays for it, other than usually.
constexpr ItemRow worth(int silver, ItemRow row) {
    // Both prices move together, and the trade flags of the row stay as they are.
    row.offerPrice = row.recoveryPrice = silver;
    return row;
}

constexpr ItemRow dropped(int id, Text name, int quality, int stage, int eliteStage,
                          Text desc = "在关卡中寻得的材料，用于提升装备的星级。") {
    ItemRow row = material(id, name, quality, desc);
    // The ordinary stage comes first, the elite one second.
    row.chapter = {stage, eliteStage};
    return row;
}

constexpr ItemRow herb(int id, Text name, int quality, int kind, int grade, Text desc) {
    ItemRow row = goods(id, name, quality, g_ITEM_TYPE_CAILIAO_ITEM, "生产材料", desc);
    row.subType = kind;
    row.level = grade;
    return row;
}

constexpr ItemRow valuable(int id, Text name, int quality, int price) {
    ItemRow row = goods(id, name, quality, g_ITEM_TYPE_XIAO_HAO, "财宝", "没有别的用处，但商人愿意出个好价钱。");
    row.offerPrice = row.recoveryPrice = price;
    return row;
}

// Stands for an amount in reward lists; never lies in a bag.
constexpr ItemRow currency(int id, Text name, int quality, int icon, Text desc) {
    // Built without goods, so it gets no tab, price or trade flags here, and discard is turned
    // off.
    return {.id = id,
            .name = name,
            .type = g_ITEM_TYPE_GIVE_SOMETHING,
            .typeDesc = "资源",
            .quality = quality,
            .icon = icon,
            .desc = desc,
            .discard = 0};
}

constexpr ItemRow usable(int id, Text name, int quality, int type, Text desc, Text typeDesc = "消耗品") {
    ItemRow row = goods(id, name, quality, type, typeDesc, desc, kConsumables);
    row.use = 1;
    // Becomes 1 for this one type and 0 for the others, so the type passed in decides it.
    row.batchUse = type == g_ITEM_TYPE_GIVE_SOMETHING;
    return row;
}

constexpr ItemRow chosenGift(int id, Text name, int quality, Text desc) {
    ItemRow row = usable(id, name, quality, g_ITEM_TYPE_LI_BAO, desc);
    // Tells a gift with a choice from an ordinary one, which has the same type.
    row.subType = 1;
    return row;
}

// Goes through usable for the use flag and the tab, then adds what fighting needs; the type is not
// one that sets batchUse.
constexpr ItemRow potion(int id, Text name, int quality, int level, Text desc) {
    ItemRow row = usable(id, name, quality, g_ITEM_TYPE_XIAO_HAO, desc, "药品");
    row.level = level;
    row.stackMaxNum = 99;
    row.fight = {1};
    row.target = {1, 2, 0, 0, 0, 0};
    return row;
}

// Just the target changes, in its last two values; apply it to a finished potion, since potion
// sets the target itself.
constexpr ItemRow forTheFallen(ItemRow potion) {
    potion.target = {1, 2, 0, 0, 9, 1};
    return potion;
}

constexpr ItemRow petGoods(int id, Text name, int quality, Text desc) {
    return goods(id, name, quality, kPetGoods, "召唤兽道具", desc, kPets);
}

constexpr ItemRow petFood(int id, Text name, int quality, Text desc) {
    ItemRow row = usable(id, name, quality, g_ITEM_TYPE_XIAO_HAO, desc, "召唤兽道具");
    row.subType = 1;
    // Adds a tab to that of usable, so the food is found under both: 33 | 64 = 97.
    row.backType |= kPets;
    return row;
}

constexpr ItemRow formationBook(int id, Text name, int icon) {
    ItemRow row = goods(id, name, 2, kFormationBook, "阵法书", "记载着阵法的走位，军中正四处搜寻这样的书。");
    row.icon = icon;
    return row;
}

constexpr ItemRow petCard(int id, Text name, int quality) {
    ItemRow row =
        usable(id, name, quality, g_ITEM_TYPE_AWARD_PET, "画着召唤兽真形的灵契，使用后便随你同行。", "召唤兽灵契");
    // Assigned and not added with |, which takes the card out of the consumables tab that usable
    // chose.
    row.backType = kAll | kPets;
    return row;
}

constexpr ItemRow sealedPet(int id, Text name, int quality) {
    return goods(id, name, quality, g_ITEM_TYPE_PET_ITEM, "召唤兽", "被封在画卷里的召唤兽，可以寄售给他人。", kPets);
}

constexpr ItemRow skillBook(int id, Text name, int quality, int skill, Text desc) {
    ItemRow row = goods(id, name, quality, g_ITEM_TYPE_PET_SKILL_BOOK, "星能卡", desc, kCards);
    // Links the book to the skill it teaches.
    row.misc = skill;
    row.petType = {1};
    return row;
}

constexpr ItemRow starSoul(int id, Text name, int general) {
    ItemRow row =
        usable(id, name, 4, g_ITEM_TYPE_UNLOCK_HELPER, "天罡星落入凡间的魂魄，使用后这位星将前来助战。", "星将");
    // Soul and shard of the same general share this icon number.
    row.icon = general;
    return row;
}

constexpr ItemRow starShard(int id, Text name, int general) {
    ItemRow row = material(id, name, 3, "星魂的一角，集齐后可以合成完整的星魂。");
    row.icon = general;
    row.compose = 1;
    return row;
}

constexpr ItemRow mount(int id, Text name) {
    ItemRow row =
        goods(id, name, 3, g_ITEM_TYPE_UNLOCK_MOUNT, "坐骑", "使用后获得这匹坐骑，从此日行千里。", kConsumables);
    // Neither here nor in wing is the use flag set, because both start from goods and not from
    // usable.
    row.subType = -1;
    return row;
}

constexpr ItemRow wing(int id, Text name) {
    ItemRow row =
        goods(id, name, 3, g_ITEM_TYPE_UNLOCK_WING, "翅膀", "使用后获得这对翅膀，行走时衣袂生风。", kConsumables);
    row.subType = -1;
    return row;
}

constexpr ItemRow equipment(int id, Text name, int quality, int slot, int level, int job, Text properties, Text desc) {
    ItemRow row = goods(id, name, quality, g_ITEM_TYPE_ZHUANG_BEI, "装备", desc, kGear);
    row.subType = slot;
    row.level = level;
    row.job = job;
    row.propertyDesc = properties;
    // A piece never stacks, since each can be worn or resolved by itself.
    row.stackMaxNum = row.wear = row.resolve = 1;
    return row;
}

constexpr ItemRow accessory(int id, Text name, int quality, int slot, int level, Text properties, Text desc) {
    // Starts as equipment for any job, then swaps the type; slot, level and wear flags remain.
    ItemRow row = equipment(id, name, quality, slot, level, g_ITEM_TONG_YONG, properties, desc);
    row.type = g_ITEM_TYPE_SHIPIN;
    row.typeDesc = "饰品";
    return row;
}

constexpr ItemRow cloak(int id, Text name, int quality, Text properties, Text desc) {
    ItemRow row = equipment(id, name, quality, 0, 60, g_ITEM_TONG_YONG, properties, desc);
    row.type = g_ITEM_TYPE_CLOAK;
    row.typeDesc = "披风";
    // Undoes what equipment has set: a cloak can't be resolved.
    row.resolve = 0;
    return row;
}

constexpr ItemRow petEquipment(int id, Text name, int quality, int slot, int level, Text properties, Text desc) {
    ItemRow row = equipment(id, name, quality, slot, level, g_ITEM_TONG_YONG, properties, desc);
    row.type = g_ITEM_TYPE_PET_EQUIP;
    row.typeDesc = "召唤兽装备";
    // Replaces the gear tab, so pet pieces don't appear among those of the role.
    row.backType = kAll | kPets;
    return row;
}

constexpr ItemRow soldAt(ItemRow row, ItemSource shop) {
    // Appended last, so sources already on the row keep their places.
    row.source.push_back(shop);
    return row;
}

// One item for each entry of a constant array; the rows may keep views of the entries' texts.
template <class Entry, size_t Count>
constexpr auto itemsOf(const std::array<Entry, Count>& entries, const auto& itemOf) {
    // Entries are handed over by reference, so itemOf should take them by reference too if its row
    // keeps views.
    return Table::make<Count>([&](int i) { return itemOf(entries[i]); });
}

template <size_t... Counts>
constexpr auto joined(const std::array<ItemRow, Counts>&... runs) {
    // The length is the sum of the runs, which are copied in the order of the arguments. Nothing
    // is sorted here, so callers must pass the runs by ascending id.
    std::array<ItemRow, (Counts + ...)> rows;
    auto next = rows.begin();
    ((next = std::copy(runs.begin(), runs.end(), next)), ...);
    return rows;
}

}  // namespace vuro::itemKinds
