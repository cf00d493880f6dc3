/*
 * Builds the secret books and both skill trees at compile time and answers lookups in them. Books
 * have consecutive ids, three to a family, and the skill rows work out their upItem ids from the
 * same numbering. A change to kFirstBook, to the order of families or to kTamingFamilies therefore
 * moves the costs of the skills along with the books.
 */
#include "config/combat/baby/BabySkillConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// Each skill has a family of three books, the beast-taming skills the first five.
constexpr int kFirstBook = 6186, kTamingFamilies = 5, kFamilies = 11;

// Weights order the books by step and then by family: 1 to 11, 12 to 22, 23 to 33. The index
// instead alternates the first two steps of a family. Book 6190 is i = 4, so family 1, second
// step, index 4 and weight 13.
constexpr auto kBooks = Table::make<3 * kFamilies>([](int i) -> BabyMiJiRow {
    const int id = kFirstBook + i, family = i / 3;
    if (i % 3 == 0) return {id, 2 * family + 1, 1, "初阶", 50, family + 1};
    if (i % 3 == 1) return {id, 2 * family + 2, 2, "中阶", 30, 12 + family};
    return {id, 23 + family, 3, "高阶", 100, 23 + family};
});

// The index counts from 1 and picks the family: index 2 uses books 6189, 6190 and 6191, five
// levels for each.
constexpr BabySkillRow taming(int id, int index, std::string_view name, int x, int y) {
    const int a = kFirstBook + 3 * (index - 1), b = a + 1, c = a + 2;
    return {.skillId = id,
            .index = index,
            .weight = index,
            .skillName = {name},
            .skillPos = {x, y},
            .upItem = {a, a, a, a, a, b, b, b, b, b, c, c, c, c, c},
            .upCount = {1, 1, 2, 2, 3, 1, 1, 2, 2, 3, 1, 1, 2, 2, 3}};
}

// Combat families follow the five taming ones, so index 1 starts at 6186 + 3 * 5 = 6201. The
// taming row supplies the common fields, and its costs are then replaced. The index is passed by
// hand since the skill ids have a gap after 50001.
constexpr BabySkillRow combat(int id, int index, std::string_view name, int x, int y, int aptitude, int other) {
    const int a = kFirstBook + 3 * (kTamingFamilies + index - 1), b = a + 1, c = a + 2;
    BabySkillRow row = taming(id, index, name, x, y);
    row.upItem = {a, a, a, a, a, a, a, b, b, b, b, b, b, b, c};
    row.upCount = {1, 2, 3, 4, 5, 7, 9, 3, 4, 5, 6, 8, 10, 12, 3};
    row.lockZiZhi = {aptitude, 2000, other, 2000};
    return row;
}

constexpr BabySkillRow kTaming[] = {
    taming(10001, 1, "元素抵抗", 160, 250), taming(10002, 2, "潜力爆发", 290, 140),
    taming(10003, 3, "敏捷加强", 230, 10),  taming(10004, 4, "防御技巧", 90, 10),
    taming(10005, 5, "心意相通", 30, 140),
};

constexpr BabySkillRow kCombat[] = {
    combat(50001, 1, "血脉相连", 30, 220, 1, 3),  combat(50003, 2, "奋勇无畏", 160, 220, 0, 2),
    combat(50004, 3, "小试牛刀", 290, 220, 1, 2), combat(50005, 4, "节义传家", 30, 70, 1, 4),
    combat(50006, 5, "初生牛犊", 160, 70, 2, 4),  combat(50007, 6, "两小无猜", 290, 70, 0, 1),
};
static_assert(Table::isSorted(kTaming, &BabySkillRow::skillId) && Table::isSorted(kCombat, &BabySkillRow::skillId));

}  // namespace

std::span<const BabyMiJiRow> BabyMiJiHeChengConf::getData() { return kBooks; }

const BabyMiJiRow* BabyMiJiHeChengConf::getInfoByItemId(int itemId) { return Table::find(kBooks, itemId); }

std::span<const BabySkillRow> BabyYuShouSkillConf::getData() { return kTaming; }

const BabySkillRow* BabyYuShouSkillConf::getInfoBySkillId(int skillId) {
    return Table::find(kTaming, skillId, &BabySkillRow::skillId);
}

std::span<const BabySkillRow> BabyZhanDouSkillConf::getData() { return kCombat; }

const BabySkillRow* BabyZhanDouSkillConf::getInfoBySkillId(int skillId) {
    return Table::find(kCombat, skillId, &BabySkillRow::skillId);
}

}  // namespace vuro
