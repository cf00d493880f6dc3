/*
 * Builds the lists of equipment and star stones from which a development step picks its target. A
 * getter supplies a rule that puts a record and its row into a Group, together with a sort key;
 * collect runs append over the worn items and then the bag, and append filters, sorts and copies
 * the matches. The lists are computed from BackpackData at each call and hold copies, so they
 * don't follow later changes. GetZLTZNumber takes no part in this and counts skills directly on
 * the worn pieces.
 */
#include "model/items/EquipLists.h"

#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "config/combat/SkillsConf.h"
#include "config/items/ItemsConf.h"
#include "config/items/equipment/EquipShengXingConf.h"

namespace vuro::BackpackData {
namespace {

// The first is a condition for being listed at all. The second merely helps to name why a piece
// can't gain a star; whether it can is decided by the star rows.
constexpr int kUpQualityLevel = 50, kUpStarLevel = 60;

// In the order in which they are listed.
enum class Group { Able, AtTop, LowQuality, Other, BothLow, Unlisted };

using Grouping = std::function<Group(const ItemRecord&, const ItemRow&)>;
using Key = std::tuple<int64_t, int64_t, int64_t>;  // wide enough for any number's opposite
using SortKey = Key (*)(const ItemRecord&);

Key byCell(const ItemRecord& it) { return {it.grid, it.id, 0}; }
// Negating turns an ascending sort around for one field: of two records with equal quality and id,
// bind 1 gives -1 and precedes bind 0.
Key qualityUp(const ItemRecord& it) { return {it.quality, it.id, -int64_t{it.bind}}; }
Key qualityDown(const ItemRecord& it) { return {-int64_t{it.quality}, it.id, -int64_t{it.bind}}; }
Key idThenQuality(const ItemRecord& it) { return {it.id, it.quality, 0}; }
Key idThenBind(const ItemRecord& it) { return {it.id, -int64_t{it.bind}, 0}; }

Group ableIf(bool able, Group otherwise = Group::Unlisted) { return able ? Group::Able : otherwise; }

// Adds one source's matches behind what `to` already holds. Sorting happens before the copy, so a
// bag piece never moves ahead of a worn one, even if only the bag piece is able. An item without a
// row is dropped here, which rowOf relies on.
void append(Candidates& to, const ItemTable& source, int type, const Grouping& groupOf, SortKey key) {
    std::vector<std::pair<Group, Candidate>> found;
    for (const auto& [oid, record] : source) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(record.id);
        const Group group = row && row->type == type ? groupOf(record, *row) : Group::Unlisted;
        if (group != Group::Unlisted) found.emplace_back(group, Candidate{record, false, row->itemLevel});
    }
    // The group outranks the key, so the order of the enumerators is the order on the screen.
    // Records equal in both keep the order of the table.
    std::ranges::stable_sort(found, {}, [key](const auto& entry) { return std::pair(entry.first, key(entry.second)); });
    for (const auto& [group, candidate] : found) {
        to.anyAble |= group == Group::Able;
        to.list.push_back(candidate);
    }
}

Candidates collect(int type, const Grouping& groupOf, SortKey key, bool withWorn = true) {
    Candidates candidates;
    if (withWorn) append(candidates, getEquipData(), type, groupOf, key);
    append(candidates, getBackPackData(), type, groupOf, key);
    return candidates;
}

Candidates marking(int64_t selectedOid, Candidates candidates) {
    for (Candidate& candidate : candidates.list) candidate.selme = candidate.oid == selectedOid;
    return candidates;
}

// The range test comes first because the cast to int would otherwise turn a star beyond int into
// some other number.
bool hasStarRow(const ItemRecord& piece, int64_t star) {
    return std::in_range<int>(star) && EquipShengXingConf::getDataByType(piece.id, piece.quality, int(star));
}

// Widened before adding, so that the greatest int has a successor too.
int64_t nextStar(const ItemRecord& piece) { return int64_t{piece.esra} + 1; }

// A low level alone gives Other; it counts only together with a low quality, as BothLow, which is
// listed last.
Group shortcomingOf(bool lowQuality, bool lowLevel) {
    return !lowQuality ? Group::Other : lowLevel ? Group::BothLow : Group::LowQuality;
}

// Valid only for candidates that came through append, since the row is dereferenced without a
// test.
const ItemRow& rowOf(const Candidate& candidate) { return *ItemsConf::getItemsDataByItemId(candidate.id); }

}  // namespace

// An item without a row has an empty name, but its stars are still shown.
std::string titleOf(const ItemRecord& piece) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(piece.id);
    const std::string_view name = row ? row->name : "";
    return piece.esra > 0 ? valueToString(name, " +", piece.esra) : std::string(name);
}

CandidateList getInlayEquipList() {
    const auto groupOf = [](const ItemRecord& piece, const ItemRow&) {
        return ableIf(piece.quality >= g_ITEM_QUALITY_JING_ZHI);
    };
    return collect(g_ITEM_TYPE_ZHUANG_BEI, groupOf, byCell).list;
}

CandidateList getUpQualityEquipList() {
    const auto groupOf = [](const ItemRecord& piece, const ItemRow& row) {
        // Both quality bounds are exclusive, while a level of exactly 50 is enough.
        return ableIf(row.level >= kUpQualityLevel && piece.quality > g_ITEM_QUALITY_YOU_LIAN &&
                      piece.quality < g_ITEM_QUALITY_SHEN_GONG);
    };
    return collect(g_ITEM_TYPE_ZHUANG_BEI, groupOf, qualityUp).list;
}

Candidates getUpStarEquipList() {
    const auto groupOf = [](const ItemRecord& piece, const ItemRow& row) {
        // The star row is asked first, so a piece with 4 stars is able when a row for star 5
        // exists at its id and quality. Only without one do the next lines sort out the reason,
        // with the top taking precedence over low quality or level.
        if (hasStarRow(piece, nextStar(piece))) return Group::Able;
        if (nextStar(piece) >= g_EQUIP_MAX_STAR) return Group::AtTop;
        return shortcomingOf(piece.quality < g_ITEM_QUALITY_YOU_LIAN, row.level < kUpStarLevel);
    };
    return collect(g_ITEM_TYPE_ZHUANG_BEI, groupOf, qualityDown);
}

Candidates getDownStarEquipList() {
    const auto groupOf = [](const ItemRecord& piece, const ItemRow&) {
        // Looks up the star the piece has now, not the next one. Pieces without such a row stay in
        // the list, behind the able ones.
        return ableIf(hasStarRow(piece, piece.esra), Group::Other);
    };
    return collect(g_ITEM_TYPE_ZHUANG_BEI, groupOf, idThenQuality);
}

Candidates getEquipListByQualityLv(int lowestQuality, int lowestLevel, int highestQuality, int highestLevel,
                                   bool withWorn) {
    const auto groupOf = [&](const ItemRecord& piece, const ItemRow& row) {
        // All four bounds are inclusive, so equal lowest and highest values select exactly that
        // one.
        return ableIf(row.level >= lowestLevel && row.level <= highestLevel && piece.quality >= lowestQuality &&
                      piece.quality <= highestQuality);
    };
    return collect(g_ITEM_TYPE_ZHUANG_BEI, groupOf, byCell, withWorn);
}

Candidates getZhuLingEquipList(int64_t selectedOid, int mode, int64_t excludedOid, bool shortList) {
    const auto groupOf = [&](const ItemRecord& piece, const ItemRow& row) {
        // A piece that was never infused may have no ela; an empty optional compares less than 0
        // and is left out like a 0.
        if (piece.oid == excludedOid || ((mode == 2 || mode == 3) && piece.ela <= 0)) return Group::Unlisted;
        // Tested before quality and level, so a piece at the top is listed as such even when those
        // are low or the short list is asked for.
        if (piece.elb >= g_ZHULING_MAX_LEVEL - 1) return Group::AtTop;
        const bool lowQuality = piece.quality < g_ITEM_QUALITY_JING_ZHI, lowLevel = row.level < g_ZhuLingOpen;
        return ableIf(!lowQuality && !lowLevel, shortList ? Group::Unlisted : shortcomingOf(lowQuality, lowLevel));
    };
    return marking(selectedOid, collect(g_ITEM_TYPE_ZHUANG_BEI, groupOf, qualityDown));
}

Candidates getShiPinList(int64_t selectedOid) {
    const auto groupOf = [](const ItemRecord& piece, const ItemRow&) {
        const bool atTop = nextStar(piece) >= g_SHIPIN_MAX_STAR;
        return ableIf(hasStarRow(piece, nextStar(piece)), atTop ? Group::AtTop : Group::Unlisted);
    };
    Candidates candidates = marking(selectedOid, collect(g_ITEM_TYPE_SHIPIN, groupOf, idThenBind));
    // Lifts the selected accessory over the division into worn and bag, while the others keep
    // their order.
    std::ranges::stable_partition(candidates.list, &Candidate::selme);
    return candidates;
}

int GetZLTZNumber(int setId, int subType, int skillId) {
    // A set, so two pieces with the same skill count once.
    std::set<int> skills;
    for (const auto& [oid, piece] : getEquipData()) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(piece.id);
        // The row must be tested before its subType is read, and the test of ela also rules out an
        // empty one, which the dereferences below need.
        if (!row || row->subType == subType || piece.ela <= 0 || piece.ela == skillId) continue;
        const auto& sets = SkillsConf::getSkillById(*piece.ela).zltz;
        if (!sets.empty() && sets[0] == setId) skills.insert(*piece.ela);
    }
    return int(skills.size());
}

CandidateList getOpStoneListTb(std::span<const int> subTypes, int highestItemLevel) {
    CandidateList stones;
    for (const Candidate& stone : getStoneListTb()) {
        // A stone is added once for each time its subtype occurs in the request: subtypes 1, 1, 2
        // list a stone of subtype 1 twice and leave out one of subtype 3.
        if (stone.itemLevel <= highestItemLevel)
            stones.insert(stones.end(), std::ranges::count(subTypes, rowOf(stone).subType), stone);
    }
    // Stones of equal weight keep their cell order, because the sort is stable.
    std::ranges::stable_sort(stones, std::greater(), [](const Candidate& stone) { return rowOf(stone).weight; });
    return stones;
}

CandidateList getStoneListTb() {
    return collect(
               g_ITEM_TYPE_XING_SHI, [](const ItemRecord&, const ItemRow&) { return Group::Able; }, byCell, false)
        .list;
}

// Unlike getOpStoneListTb, a repeated subtype doesn't repeat the stones here, and cell order is
// kept.
CandidateList getStoneListByType(std::span<const int> subTypes) {
    CandidateList stones = getStoneListTb();
    std::erase_if(stones,
                  [&](const Candidate& stone) { return std::ranges::count(subTypes, rowOf(stone).subType) == 0; });
    return stones;
}

}  // namespace vuro::BackpackData
