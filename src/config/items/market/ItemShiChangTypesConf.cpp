/*
 * Builds the market's category menus as flat lists in which a parent comes right before its
 * children. The functions returning Entries describe the contents, and Rows turns them into rows
 * of up to three type levels, copying each parent's fields down. Each menu is a static tree made
 * at its first call from what take() hands over.
 */
#include "config/items/market/ItemShiChangTypesConf.h"

#include "config/combat/pets/PetGifts.h"
#include "config/items/market/MarketGoods.h"

namespace vuro {
namespace {

using namespace MarketGoods;

constexpr std::string_view kLevelNames[] = {"全部", "30级", "40级", "50级",  "60级",
                                            "70级", "80级", "90级", "100级", "110级"};
// Matched by position with kLevelNames, where 0 goes with the entry for all levels.
constexpr int kLevels[] = {0, 30, 40, 50, 60, 70, 80, 90, 100, 110};
constexpr std::string_view kNoLevelNames[] = {""};

struct Entry {
    int icon = 0;
    // Taken from the icon's item when no name is given, so {103} is a complete entry. This needs
    // `icon` to be declared, and so set, before `name`.
    std::string_view name = itemName(icon);
    int type = 0;  // 0: the one after the entry before
    std::vector<Entry> children;
};
using Entries = std::vector<Entry>;

// Both ends are included; a single item is written with the same id twice.
Entries items(int first, int last) {
    Entries entries;
    for (int id = first; id <= last; ++id) entries.push_back({id});
    return entries;
}

// Keeps the order, which decides the numbers: in items(129, 129) + items(114, 128), item 129
// becomes type 1 and 114 type 2.
Entries operator+(Entries entries, const Entries& more) {
    entries.insert(entries.end(), more.begin(), more.end());
    return entries;
}

// A team's skill is traded in no lesser book.
constexpr bool listsLesserBook(std::string_view skill) { return !skill.ends_with("领域"); }

// A book's id is the first id of its series plus the gift's family, so leaving out a lesser book
// leaves a gap in the ids but none in the type numbers. The element books follow.
Entries books(bool greater) {
    Entries entries;
    for (const PetGift& gift : kPetGifts) {
        if (greater || listsLesserBook(gift.name))
            entries.push_back({(greater ? kFirstGreaterBook : kFirstBook) + gift.family});
    }
    const int firstElement = greater ? kFirstGreaterElementBook : kFirstElementBook;
    return entries + items(firstElement, firstElement + kElements - 1);
}

// clang-format off
Entries equipment() {
    // Types are written only where counting can't supply them or where children follow: the
    // weapons run 2, 3, 4, 5 and then 7.
    return {{101208, "武器", 1, {{102208, "杖", 2}, {103208, "弓"}, {104208, "琴"}, {105208, "剑"}, {107208, "扇", 7}}},
            {101108, "衣服", 2, {{102108, "袍", 2}, {103108, "胄"}, {104108, "衣"}, {105108, "裘"}, {107108, "甲", 7}}},
            {100008, "头盔"}, {100308, "腰带"}, {100408, "护腕"}, {100508, "鞋子"}};
}

Entries pets() {
    return {{8300, "1级"}, {8303, "15级"}, {8305, "25级"}, {8307, "35级"}, {8309, "45级"}, {8311, "55级"}, {8313, "65级"},
            {0, "75级"}, {0, "85级"}, {0, "95级"}, {0, "105级"}, {0, "115级"}};
}

Entries petGoods() {
    return {{103}, {104}, {kFirstBook, "召唤兽技能", 3, books(false)}, {kFirstGreaterBook, "高级召唤兽技能", 4, books(true)},
            {105}, {108}, {109}, {113}, {112}, {10033, "属性丹", 10, items(10033, 10033) + items(10035, 10039)}, {10042}, {10043}};
}

Entries shownPetGoods() {
    // The skill books, 109, 10042 and 10043 keep the type numbers they have in petGoods(): 3, 4,
    // 7, 11 and 12.
    return {{kFirstBook, "技能", 3, books(false)}, {kFirstGreaterBook, "高级技能", 4, books(true)}, {109, "资质卡", 7},
            {.icon = 10042, .type = 11}, {10043}, {10033, "属性卡", 14}};
}

Entries generalGoods() {
    return {{107}, {129, "基础培养书", 2, items(129, 129) + items(114, 128)}, {130, "特殊培养秘籍", 3, items(130, 141)}};
}

Entries materials() {
    return {{80000, "草药"}, {80100, "矿石"}, {80200, "皮革"}, {80300, "异品"}, {80400, "稀有材料"}, {80500, "召唤兽材料"}};
}

Entries rarities() {
    // The 17 makes the count jump: 609 is type 10, 198 is 17, and 604 goes on with 18.
    return items(152, 152) + items(112, 112) + items(18002, 18006) +
           Entries{{110, "挑战令牌"}, {18009}, {609}, {.icon = 198, .type = 17}, {604}, {605}} + items(611, 616) +
           Entries{{618}, {204}} + items(619, 621);
}
// clang-format on

class Rows {
public:
    // Adds a first-level row and everything below it. `withAll` governs only the second level;
    // entries with children always get an "all" row of their own.
    Rows& add(int firstType, std::string_view name, int weight, const Entries& entries, bool withAll = true) {
        const MarketTypeRow row{
            .firstType = firstType, .typeName = name, .weight = weight, .lvTypeNames = kNoLevelNames};
        rows_.push_back(row);
        addBelow(row, entries, withAll);
        return *this;
    }
    std::vector<MarketTypeRow> take() { return std::move(rows_); }

private:
    void addBelow(const MarketTypeRow& parent, const Entries& entries, bool withAll) {
        // Borrows the first entry's icon, so `entries` must not be empty when an "all" row is
        // wanted.
        if (withAll) addNode(parent, 0, {entries.front().icon, "全部"});
        int type = 0;
        for (const Entry& entry : entries) {
            type = entry.type != 0 ? entry.type : type + 1;
            addNode(parent, type, entry);
        }
    }

    // Takes the parent's row by value and changes it into the child's. The copy also matters for
    // the recursion below: a reference into rows_ could dangle once the vector grows.
    void addNode(MarketTypeRow row, int type, const Entry& entry) {
        // A secondType of -1 marks the parent as a first-level row, so `type` fills the second
        // level; otherwise it fills the third.
        const bool third = row.secondType != -1;
        (third ? row.thirdType : row.secondType) = type;
        // An "all" row on the second level covers the third as well, so it is filed as 0, 0.
        if (type == 0) row.thirdType = 0;
        row.secondIcon = third ? 0 : entry.icon;
        row.thirdIcon = third ? entry.icon : 0;
        row.typeName = entry.name;
        // Only equipment rows without children offer a choice of level; weapons and clothes leave
        // it to the rows below them.
        if (row.firstType == Equipment && entry.children.empty()) {
            row.lvTypeNames = kLevelNames;
            row.lvTypeIdxs = kLevels;
        }
        rows_.push_back(row);
        if (!entry.children.empty()) addBelow(row, entry.children, true);
    }

    std::vector<MarketTypeRow> rows_;
};

}  // namespace

const MarketTree& ItemShiChangTypesConf() {
    static const MarketTree tree(
        Rows()
            .add(Equipment, "装备", 1, equipment())
            .add(Pets, "召唤兽", 3, pets())
            .add(PetGoods, "召唤兽培养", 4, petGoods())
            .add(Mounts, "坐骑培养", 7, {{700}, {701, "四不像召唤符"}, {702}, {703}, {709, "缚地豹召唤符"}})
            .add(Artifacts, "法器培养", 8, items(800, 802) + Entries{{803, "元圣羽精魄"}, {804, "双轮月精魄"}, {805}})
            .add(Generals, "星将培养", 9, generalGoods())
            .add(Drugs, "药品", 10, items(90000, 90007))
            .add(Materials, "生产材料", 11, materials())
            .add(Rarities, "奇珍异宝", 12, rarities())
            .add(Formations, "阵法书", 15, items(900, 907))
            .take());
    return tree;
}

// A shorter menu with its own weights. Its one rarity, 18002, keeps type 3 as in rarities() and
// stands without an "all" row.
const MarketTree& ItemShiChangGSTypesConf() {
    static const MarketTree tree(Rows()
                                     .add(Equipment, "装备", 1, equipment())
                                     .add(Pets, "召唤兽", 2, pets())
                                     .add(PetGoods, "召唤兽培养", 3, shownPetGoods())
                                     .add(Rarities, "奇珍异宝", 4, {{.icon = 18002, .type = 3}}, false)
                                     .take());
    return tree;
}

}  // namespace vuro
