/*
 * Makes the skill book rows: one book for each pet gift in each of three forms, plus eight element
 * books.
 */
#include "config/combat/pets/PetGifts.h"
#include "config/items/rows/ItemKinds.h"

namespace vuro::itemKinds {
namespace {

constexpr int kSkillOfBook = 73000, kGifts = std::size(kPetGifts);

// The skill id follows from the book id, so book 7401 teaches skill 80401.
constexpr ItemRow book(int id, Text name, int quality, Text desc) {
    return skillBook(id, name, quality, id + kSkillOfBook, desc);
}

// All books of a form share the form's first id as their icon.
constexpr auto booksOfForm(int form, int firstId) {
    return Table::make<kGifts>([=](int i) {
        ItemRow row = book(firstId + kPetGifts[i].family, kPetGiftNames[i][form], 2 + form, kPetGifts[i].desc);
        row.icon = firstId;
        return row;
    });
}

constexpr std::array kElementBooks{
    book(7401, "怒炎", 2, "以烈火灼烧一名敌人。"),       book(7402, "风卷", 2, "以狂风席卷一名敌人。"),
    book(7403, "地刺", 2, "以尖石刺击一名敌人。"),       book(7404, "冰封", 2, "以寒冰冻伤一名敌人。"),
    book(7405, "火兮怒炎咒", 3, "以烈火灼烧多名敌人。"), book(7406, "风兮云卷破", 3, "以狂风席卷多名敌人。"),
    book(7407, "土兮落岩术", 3, "以落石砸击多名敌人。"), book(7408, "水兮冰霜雨", 3, "以冰雨冻伤多名敌人。")};

// The element books, 7401 to 7408, have to stand before the third form, which starts from 7600, or
// the order check fails.
constexpr auto kRows = joined(booksOfForm(0, 7000), booksOfForm(1, 7200), kElementBooks, booksOfForm(2, 7600));
static_assert(Table::isSorted(kRows));

}  // namespace

constinit const ItemRows kSkillBookRows = kRows;

}  // namespace vuro::itemKinds
