/*
 * Keeps a role's items in one map by oid, where the pos and grid of a record say in which cell of
 * which place it lies. Arrivals, moves and sorting all go through `shelve`, which tops up matching
 * stacks before it looks for a free cell; `wear` alone swaps places directly. Steps that erase
 * records as they go walk over the copies that `where` returns, so the map may change under them.
 */
#include "server/features/items/Belongings.h"

#include <set>

#include "server/Role.h"
#include "server/features/items/Gear.h"

namespace vuro::server {
namespace {

// An oid is this base, plus the charid shifted by 28 bits, plus the role's running number. The
// third item of charid 5 gets 2^60 + 5 * 2^28 + 3, so roles don't collide while each makes fewer
// than 2^28 items.
constexpr int64_t kFirstItemOid = int64_t{1} << 60;
constexpr int kSerialBits = 28;

int stackLimit(const ItemRecord& item) {
    const ItemRow* row = ItemsConf::getItemsDataByItemId(item.id);
    return row ? row->stackMaxNum : 1;
}

}  // namespace

void savedFields(Fields& field, ItemRecord& item) {
    field.all("oid, id, count, type, pos, grid, quality, bind, esra, petoid, d2, degree", item.oid, item.id, item.count,
              item.type, item.pos, item.grid, item.quality, item.bind, item.esra, item.petoid, item.d2, item.degree);
    // The mark isn't among the listed fields; it follows from id, quality and esra, so it is
    // worked out after them.
    item.tr = preciousMark(item);
}

std::optional<Shelf> Belongings::storePage(int page) const {
    if (page < 0 || page >= storePages(storeCells)) return std::nullopt;
    return Shelf{g_ITEM_POSITION_STORE, page * perStoreNum + 1, (page + 1) * perStoreNum};
}

std::vector<ItemRecord> Belongings::where(const std::function<bool(const ItemRecord&)>& test) const {
    std::vector<ItemRecord> found;
    for (const auto& [oid, item] : items) {
        if (test(item)) found.push_back(item);
    }
    return found;
}

ItemRecord Belongings::make(const Role& owner, const ItemRow& row, int quality) {
    ItemRecord item{.oid = kFirstItemOid + (owner.charid << kSerialBits) + ++made,
                    .id = row.id,
                    .count = 1,
                    .type = row.type,
                    .quality = quality};
    item.tr = preciousMark(item);
    if (row.wear == 1) (row.type == g_ITEM_TYPE_CLOAK ? item.degree : item.d2) = double(bonusesOf({item}).degree());
    return item;
}

int64_t Belongings::shelve(ItemRecord& item, const Shelf& shelf) {
    std::set<int> usedCells;
    for (auto& [oid, stack] : items) {
        if (!shelf.holds(stack)) continue;
        usedCells.insert(stack.grid);
        if (stack.id != item.id || stack.bind != item.bind) continue;
        // With a limit of 99 and stacks of 95 and 30, an item of 10 puts 4 on the first and 6 on
        // the second, whose oid is the answer. The lower bound of 0 keeps a stack that is already
        // over its limit from giving some back.
        const int fitting = std::clamp(stackLimit(stack) - stack.count, 0, item.count);
        stack.count += fitting;
        item.count -= fitting;
        if (item.count == 0) return oid;
    }
    int cell = shelf.first;
    while (usedCells.contains(cell)) ++cell;
    if (cell > shelf.last) return 0;
    item.pos = shelf.pos;
    item.grid = cell;
    item.petoid.reset();
    items[item.oid] = item;
    return item.oid;
}

int64_t Belongings::receive(ItemRecord item) {
    const int64_t oid = shelve(item, bag());
    return oid ? oid : shelve(item, {g_ITEM_POSITION_TEMP, 1, maxTempBackNum});
}

bool Belongings::move(int64_t oid, const Shelf& to) {
    ItemRecord item = items.at(oid);
    // Out of the map first, so that the item can't be stacked onto itself and its own cell counts
    // as free.
    items.erase(oid);
    if (shelve(item, to)) return true;
    items[oid] = item;
    return false;
}

void Belongings::wear(int64_t oid, int pos, int slot, std::optional<int64_t> petoid) {
    ItemRecord& piece = items.at(oid);
    const int grid = slot + 1;
    for (auto& [otherOid, other] : items) {
        if (other.pos != pos || other.grid != grid || other.petoid != petoid) continue;
        // The old piece takes over the new one's place, which must therefore be read before it is
        // overwritten below.
        other.pos = piece.pos;
        other.grid = piece.grid;
        other.petoid.reset();
    }
    piece.pos = pos;
    piece.grid = grid;
    piece.petoid = petoid;
}

void Belongings::sort(const Shelf& shelf) {
    auto sorted = where([&](const ItemRecord& item) { return shelf.holds(item); });
    std::ranges::stable_sort(
        sorted, {}, [](const ItemRecord& item) { return std::tuple(item.type, item.id, -item.quality, item.bind); });
    for (const ItemRecord& item : sorted) items.erase(item.oid);
    // Each record needs one cell at most, so all fit again. Stacks that merge here lose their own
    // oid.
    for (ItemRecord& item : sorted) shelve(item, shelf);
}

void Belongings::take(int64_t oid, int count) {
    if ((items.at(oid).count -= count) <= 0) items.erase(oid);
}

bool Belongings::takeFromBag(int itemId, int count) {
    auto stacks = where([&](const ItemRecord& item) { return item.id == itemId && bag().holds(item); });
    std::ranges::stable_sort(stacks, std::greater(), &ItemRecord::bind);
    for (const ItemRecord& stack : stacks) {
        // Needing 5 from stacks of 3 and 4 takes 3, then 2.
        const int taken = std::min(stack.count, count);
        take(stack.oid, taken);
        count -= taken;
    }
    return count == 0;
}

}  // namespace vuro::server
