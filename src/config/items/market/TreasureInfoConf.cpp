/*
 * Builds the market's list of entries from compact price tables and numbering formulas, once, at
 * the first request. Builder runs its group methods one after another; they fix a group's first
 * index with beginAt and append rows through add, which hands out the next index and fills in the
 * name, terms and category path. Fields that narrow an entry, such as quality or skillCount, are
 * set afterwards on the row that add returns. The calls must follow rising indexes, because
 * beginAt refuses to go back.
 */
#include "config/items/market/TreasureInfoConf.h"

#include <stdexcept>
#include <vector>

#include "config/Table.h"
#include "config/combat/pets/PetGifts.h"
#include "config/items/market/MarketGoods.h"

namespace vuro {
namespace {

using namespace MarketGoods;

constexpr int kHour = 3600, kDay = 24 * kHour;
constexpr int kTreasureEquipment = 13, kChildGoods = 14;  // first types without a node in the tree

struct Terms {
    int price, treasure, showTime, sellTime, freezeTime;
};
// Ordinary goods have a price and no show time. The default freeze time is seven days, or 604800
// seconds; materials pass 0 instead.
constexpr Terms priced(int price, int freezeTime = 7 * kDay) { return {price, 0, 0, 3 * kDay, freezeTime}; }
constexpr Terms pricedTreasure(int price) { return {price, 1, 0, 3 * kDay, 7 * kDay}; }
// Treasures made here carry a price of 0, unlike those of pricedTreasure. They are shown for four
// hours first.
constexpr Terms lesserTreasure(int freezeTime = 7 * kDay) { return {0, 1, 4 * kHour, 3 * kDay, freezeTime}; }
constexpr Terms kShownTreasure{0, 1, 4 * kHour, 7 * kDay, 30 * kDay};
constexpr Terms kUnshownTreasure{0, 1, 0, 7 * kDay, 30 * kDay};
constexpr Terms kPlainPet{5000, 0, 0, 7 * kDay, 7 * kDay};

struct Path {
    int first, second, third = 0;
};

struct Listing {
    int id;
    Terms terms;
};

// clang-format off
constexpr int kTiersListed = kTreasureTier - kFirstTier + 1;
constexpr std::string_view kWeaponNames[kJobs][kTiersListed] = {
    {"梨花枪", "裂马枪", "火尖枪", "沥泉枪", "飞龙枪", "霸王枪", "龙胆", "五虎断魂"},
    {"七禽杖", "鎏光杖", "风雷杖", "炎魄杖", "雪妖杖", "圣魂杖", "霹雳疾风", "翻江激流"},
    {"月灵弓", "龙舌弓", "震天弓", "霸王弓", "落日弓", "轩辕弓", "冷霜孤月", "狼啸袭空"},
    {"独幽", "绕梁", "号钟", "绿绮", "焦尾", "春雷", "九霄环佩", "大圣遗音"},
    {"青冥", "倚天", "龙渊", "玄天", "轩辕", "太阿", "仙魔双璧", "天暴七星"}};
constexpr std::string_view kTierWords[kTiersListed] = {"虎皮", "雷兽", "龙鳞", "墨麟", "玄玉", "轩辕", "九天", "乾坤"};
constexpr std::string_view kClothWords[kJobs] = {"铠", "袍", "胄", "衣", "裘"};

// The columns are tiers 3 to 9, without the treasure tier: quality 2 in tier 5 costs
// kEquipPrices[2][2], which is 4900.
constexpr int kEquipPrices[][kTiersListed - 1] = {  // by quality; the better ones are treasures
    {60, 120, 240, 480, 960, 1920, 2580}, {80, 160, 320, 640, 1280, 2560, 3440}, {700, 2800, 4900, 7000, 9100, 11200, 15100}};
// clang-format on

// The lines have sixteen places, of which job 6's two stay empty and keep their indexes.
constexpr int kLinePlaces = 16, kPlacesASlot = kJobs + 1;
struct Line {
    int job = 0, slot = 0, secondType = 0;
    bool listed() const { return job <= kJobs; }
};
// Places 0 to 5 are weapons and 6 to 11 clothes, one for each job; 12 to 15 are the other four
// slots, with job 0 for no particular job. Place 7 gives clothes for job 2, and place 13 gives
// number 3, the belt, with second type 4.
constexpr Line lineAt(int place) {
    const bool ofAJob = place < 2 * kPlacesASlot;
    const int number = ofAJob ? place / kPlacesASlot : place - 2 * kPlacesASlot + 2;
    return {ofAJob ? place % kPlacesASlot + 1 : 0, kEquipSlots[number], number + 1};
}

constexpr auto kEquipNames = Table::make<kLinePlaces * kTiersListed>([](int i) -> RowText {
    const Line line = lineAt(i / kTiersListed);
    const int step = i % kTiersListed;
    if (line.job > kJobs) return {};
    switch (line.slot) {
        case g_EQUIP_WEAPON: return kWeaponNames[line.job - 1][step];
        case g_EQUIP_CLOTH: return {kTierWords[step], kClothWords[line.job - 1]};
        // Caps change their word at tier 7: tiers 3 to 6 end in "盔", the higher ones in "冠".
        case g_EQUIP_CAP: return {kTierWords[step], kFirstTier + step < 7 ? "盔" : "冠"};
        case g_EQUIP_SHOE: return {kTierWords[step], "靴"};
        default: return {kTierWords[step], EquipLines::kSlotWords[line.slot]};
    }
});

struct CommonPet {
    int id, firstIndex, levelBand;
};
// A common pet takes twelve rows, so neighbouring firstIndex values must be at least 12 apart.
// levelBand becomes the second type of the path.
constexpr CommonPet kCommonPets[] = {{8300, 690, 1}, {8301, 702, 1},  {8302, 714, 1},  {8303, 802, 2},
                                     {8304, 814, 2}, {8306, 850, 3},  {8307, 902, 4},  {8309, 962, 5},
                                     {8310, 974, 5}, {8311, 1054, 6}, {8312, 1066, 6}, {8313, 1158, 7}};
constexpr CommonPet kLatePets[] = {{8319, 5719, 1}, {8305, 5731, 1}, {8308, 5743, 1}, {8314, 5755, 1},
                                   {8320, 5767, 1}, {8321, 5779, 1}, {8322, 5791, 1}};

// The lesser books of the skills up to the last one listed here; 0 for a treasure.
struct BookPrice {
    int id, price;
};
// A family without a row here gets no lesser book, though its greater book is still listed. That
// differs from a price of 0, which lists the book as a treasure.
constexpr BookPrice kBookPrices[] = {
    {7000, 0},     {7001, 10000}, {7002, 0},     {7003, 10000}, {7004, 20000}, {7005, 40000}, {7006, 0},
    {7007, 0},     {7009, 40000}, {7017, 40000}, {7020, 20000}, {7021, 20000}, {7022, 40000}, {7023, 40000},
    {7024, 40000}, {7025, 40000}, {7026, 20000}, {7028, 20000}, {7029, 0},     {7030, 0},     {7032, 20000},
    {7034, 40000}, {7035, 40000}, {7039, 0},     {7040, 40000}, {7041, 20000}, {7044, 0},     {7045, 20000},
    {7047, 0},     {7048, 40000}, {7054, 0},     {7056, 50000}, {7059, 20000}, {7060, 20000}};
constexpr int kLastOldFamily = 60, kFamilyAfterElements = 56;

// The third type of a skill's book: its number, less the two numbers never used, and after the element books.
constexpr int bookPlace(int family, int firstElementPlace) {
    // The lesser books' element places start at 56, so family 56 lands on 60. The greater books
    // start one lower, and it lands on 59.
    if (family >= kFamilyAfterElements) return firstElementPlace + kElements + family - kFamilyAfterElements;
    // Family 34 gives 34 and family 47 gives 46, since numbers 33 and 46 are passed over.
    return family + 1 - (family > 33) - (family > 46);
}

class Builder {
public:
    // Moves the rows out, so a Builder can be used only once.
    std::vector<TreasureRow> build() {
        addEquipment();
        addPets();
        addPetGoods();
        addCultivationGoods();
        addDrugsAndMaterials();
        addRarities();
        addLateGoods();
        return std::move(rows_);
    }

private:
    // Where each group begins is fixed, so that a new row in one moves no other's.
    void beginAt(int index) {
        // A group may start exactly at the next free index or leave a gap before it. Starting
        // lower would give two rows the same index, so the build stops with an exception.
        if (index < index_) throw std::logic_error("the market's rows run over into " + std::to_string(index));
        index_ = index;
    }

    // The reference is good only until the next add, which may reallocate rows_. Set further
    // fields at once.
    TreasureRow& add(int id, Path path, Terms terms) {
        return rows_.emplace_back(TreasureRow{.index = index_++,
                                              .id = id,
                                              .name = itemName(id),
                                              .price = terms.price,
                                              .treasure = terms.treasure,
                                              .showTime = terms.showTime,
                                              .sellTime = terms.sellTime,
                                              .freezeTime = terms.freezeTime,
                                              .typeA = path.first,
                                              .typeB = path.second,
                                              .typeC = path.third});
    }

    // Each under the next second type.
    void addEach(int firstIndex, Path path, std::initializer_list<Listing> listings) {
        // The path is a copy, so counting up its second type doesn't touch the caller's. Starting
        // at {PetGoods, 5}, five listings get second types 5 to 9.
        beginAt(firstIndex);
        for (const auto& [id, terms] : listings) add(id, {path.first, path.second++}, terms);
    }

    TreasureRow& addPiece(int place, int tier, Path path, Terms terms) {
        const Line line = lineAt(place);
        TreasureRow& row = add(EquipKind{line.job, line.slot, tier}.itemId(), path, terms);
        // Replaces the item table's name that add has filled in. The row keeps only a view, which
        // stays valid because kEquipNames is static.
        row.name = kEquipNames[place * kTiersListed + tier - kFirstTier];
        return row;
    }

    void addEquipment() {
        for (int place = 0; place < kLinePlaces; ++place) {
            const Line line = lineAt(place);
            // Each place reserves 7 tiers times 5 qualities, 35 indexes, even when job 6 leaves it
            // empty. Place 1 therefore starts at 36, and its tier 4 piece of quality 2 gets 43.
            beginAt(1 + place * (kTiersListed - 1) * EquipLines::kQualities);
            for (int tier = kFirstTier; line.listed() && tier < kTreasureTier; ++tier) {
                for (int quality = 0; quality < EquipLines::kQualities; ++quality) {
                    // Qualities past the price table's three rows become shown treasures without a
                    // price.
                    const Terms terms = quality < std::ssize(kEquipPrices)
                                            ? priced(kEquipPrices[quality][tier - kFirstTier])
                                            : kShownTreasure;
                    addPiece(place, tier, {Equipment, line.secondType, line.job}, terms).quality = quality;
                }
            }
        }
    }

    void addRarePet(int firstIndex, int id, int doubledSkillCount = 0) {
        beginAt(firstIndex);
        // The row with attr 0 has no narrowing field set at all; it stands for the pet as such.
        for (int attr = 0; attr <= 3; ++attr) add(id, {Pets, 1}, kShownTreasure).attr = attr;
        for (int skills = 1; skills <= 12; ++skills) {
            add(id, {Pets, 1}, kShownTreasure).skillCount = skills;
            // The doubled count gets a second, equal row with its own index. Pet 8315 thus fills
            // 17 indexes, 561 to 577, and the next pet begins at 578; dropping the double would
            // move the rows after it.
            if (skills == doubledSkillCount) add(id, {Pets, 1}, kShownTreasure).skillCount = skills;
        }
    }

    void addCommonPet(const CommonPet& pet) {
        const auto [id, firstIndex, levelBand] = pet;
        beginAt(firstIndex);
        // One row by color, two by attr and nine by skillCount make up the twelve that the
        // firstIndex values allow for.
        add(id, {Pets, levelBand}, kPlainPet).color = 1;
        for (int attr : {2, 3}) add(id, {Pets, levelBand}, kShownTreasure).attr = attr;
        for (int skills = 4; skills <= 12; ++skills) add(id, {Pets, levelBand}, kShownTreasure).skillCount = skills;
    }

    void addPets() {
        addRarePet(561, 8315, 5);
        addRarePet(578, 8316);
        addRarePet(594, 8317);
        addRarePet(610, 8318);
        for (const CommonPet& pet : kCommonPets) addCommonPet(pet);
    }

    void addBooks(bool greater) {
        const int indexBefore = greater ? 1311 : 1247, firstElementPlace = greater ? 55 : 56;
        const auto addBook = [&](int id, int place, int price) {
            // The index follows from the place, not from a running count, so a missing lesser book
            // leaves a gap and moves nothing. Book 7034 has place 34 and index 1281.
            beginAt(indexBefore + place);
            const Terms lesser = price > 0 ? priced(price) : lesserTreasure();
            // For greater books the price is ignored, including the 50000 passed for the element
            // books.
            add(id, {PetGoods, greater ? 4 : 3, place}, greater ? kShownTreasure : lesser);
        };
        for (const PetGift& gift : kPetGifts) {
            // Ends the loop rather than skipping the row, so kPetGifts must be in rising order of
            // family. Later families are handled in addLateGoods.
            if (gift.family > kLastOldFamily) break;
            // The four element books go in just before family 56, whose places follow theirs. They
            // depend on that family being in kPetGifts.
            for (int i = 0; gift.family == kFamilyAfterElements && i < kElements; ++i)
                addBook((greater ? kFirstGreaterElementBook : kFirstElementBook) + i, firstElementPlace + i, 50000);
            const int place = bookPlace(gift.family, firstElementPlace);
            if (greater) {
                addBook(kFirstGreaterBook + gift.family, place, 0);
            } else if (const BookPrice* book = Table::find(kBookPrices, kFirstBook + gift.family)) {
                addBook(book->id, place, book->price);
            }
        }
    }

    void addPetGoods() {
        addEach(1246, {PetGoods, 1}, {{103, priced(1000)}, {104, priced(3000)}});
        addBooks(false);
        addBooks(true);
        addEach(1375, {PetGoods, 5},
                {{105, priced(3000)},
                 {108, priced(3000)},
                 {109, lesserTreasure()},
                 {113, priced(2000)},
                 {111, priced(30000)}});
        beginAt(1380);
        // All six pills share second type 10, which is why they don't go through addEach.
        for (int pill : {10033, 10035, 10036, 10037, 10038, 10039}) add(pill, {PetGoods, 10}, priced(5000));
        addEach(1386, {PetGoods, 11}, {{10042, lesserTreasure(0)}, {10043, lesserTreasure(0)}});
    }

    void addCultivationGoods() {
        addEach(1388, {Mounts, 1},
                {{700, priced(2000)},
                 {701, priced(3000)},
                 {702, priced(15000)},
                 {703, priced(15000)},
                 {709, priced(15000)},
                 {711, priced(15000)}});
        addEach(1394, {Artifacts, 1},
                {{800, priced(3000)},
                 {801, priced(5000)},
                 {802, priced(8000)},
                 {803, priced(12000)},
                 {804, priced(16000)}});
        beginAt(1399);
        add(107, {Generals, 1}, priced(600));
        beginAt(1400);
        add(129, {Generals, 2, 1}, priced(6000));
        // Scroll 129 has taken third type 1, so 114 to 128 continue with 2 to 16.
        for (int scroll = 114; scroll <= 128; ++scroll) add(scroll, {Generals, 2, scroll - 112}, priced(1600));
        beginAt(1416);
        constexpr int kPriceByGrade[] = {3000, 7000, 15000};
        // The first six repeat the three prices, 3000, 7000, 15000, and the last six cost 50000
        // each.
        for (int i = 0; i < 12; ++i) add(130 + i, {Generals, 3, i + 1}, priced(i < 6 ? kPriceByGrade[i % 3] : 50000));
    }

    void addDrugsAndMaterials() {
        beginAt(1428);
        constexpr int kDrugPrices[] = {10, 100, 100, 500, 1000, 1750, 2500, 4000};
        for (int i = 0; i < 15; ++i) {
            // Id 90009 is skipped: i = 8 gives 90008 and i = 9 gives 90010. The second types still
            // run on without a gap.
            const int id = 90000 + i + (i >= 9);
            TreasureRow& row = add(id, {Drugs, i + 1}, priced(i < std::ssize(kDrugPrices) ? kDrugPrices[i] : 6375));
            if (id == 90010) row.name = "麝香散  ";
        }
        constexpr int kPriceByFour[] = {2, 10, 20, 30}, kRarePriceBySeven[] = {120, 480, 100};
        for (int group = 1; group <= 4; ++group) {
            beginAt(1443 + 15 * (group - 1));
            for (int i = 0; i < 15; ++i)
                add(79900 + 100 * group + i, {Materials, group}, priced(kPriceByFour[i / 4], 0));
        }
        beginAt(1503);
        // Seven items cost 120, seven 480, and the last two, 80414 and 80415, cost 100.
        for (int i = 0; i < 16; ++i) add(80400 + i, {Materials, 5}, priced(kRarePriceBySeven[i / 7], 0));
    }

    // clang-format off
    void addRarities() {
        beginAt(1519);
        for (int i = 0; i < 8; ++i) add(900 + i, {Formations, i + 1}, priced(1000));
        addEach(1527, {Rarities, 1},
                {{152, priced(30000)}, {112, priced(50000)}, {18002, kShownTreasure}, {18003, priced(22000)},
                 {18004, priced(25000)}, {18005, priced(1500)}, {18006, priced(1500)}, {110, priced(5000)},
                 {18009, priced(1000, 30 * kDay)}, {609, priced(1000, 30 * kDay)}});
        addEach(1543, {Rarities, 17}, {{198, priced(3000)}, {604, priced(125000)}, {605, priced(425000)}});
        beginAt(1546);
        // Runs on through both calls below: the eight stones take second types 20 to 27, and the
        // last three items 28 to 30.
        int second = 20;
        for (int stone : {611, 612, 613, 614, 615, 616, 618, 204}) add(stone, {Rarities, second++}, pricedTreasure(5000));
        addEach(1554, {Rarities, second},
                {{619, pricedTreasure(10000)}, {620, pricedTreasure(5000)}, {621, pricedTreasure(2500)}});
    }
    // clang-format on

    void addTreasureEquipment(int firstIndex, Path path) {
        for (int place = 0; place < kLinePlaces; ++place) {
            if (!lineAt(place).listed()) continue;
            // Skipped places keep their index, so a piece's offset within its group of 16 is its
            // place.
            beginAt(firstIndex + place);
            addPiece(place, kTreasureTier, path, kUnshownTreasure);
        }
    }

    void addLateGoods() {
        beginAt(4902);
        // The places continue bookPlace's numbering: family 63 gives 67 among the lesser books and
        // 66 among the greater.
        add(7063, {PetGoods, 3, 67}, priced(20000));
        add(7263, {PetGoods, 4, 66}, kShownTreasure);
        // Eight second types with six third types each. Group 7 starts at index 5016 under second
        // type 2, third type 2.
        for (int group = 0; group < 8 * 6; ++group)
            addTreasureEquipment(4904 + group * kLinePlaces, {kTreasureEquipment, group / 6 + 1, group % 6 + 1});
        addEach(5716, {kChildGoods, 1}, {{6182, priced(100000)}, {6183, priced(50000)}, {6184, priced(50000)}});
        for (const CommonPet& pet : kLatePets) addCommonPet(pet);
        addRarePet(5803, 8323);
        beginAt(5819);
        // Covers every family in kPetGifts, including those past kLastOldFamily. The third type is
        // -1 for all of them.
        for (const PetGift& gift : kPetGifts) add(kFirstSuperBook + gift.family, {PetGoods, 3, -1}, kUnshownTreasure);
    }

    std::vector<TreasureRow> rows_;
    int index_ = 1;
};

}  // namespace

std::span<const TreasureRow> TreasureInfoConf::getData() {
    static const std::vector<TreasureRow> rows = Builder().build();
    return rows;
}

}  // namespace vuro
