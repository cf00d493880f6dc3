/*
 * Turns the server's loosely keyed tables into typed pet records and puts lists of such records in
 * order. Tables of member pointers tell which key belongs to which member; a number whose key is
 * in none of them goes into the map `numbers`. As merging touches only the keys a message carries,
 * a record can be built up from several partial ones.
 */
#include "model/pets/PetRecord.h"

#include <algorithm>

#include "config/combat/PetsConf.h"
#include "model/pets/ObjInfoData.h"

namespace vuro {
namespace {

template <class T>
using Field = std::pair<std::string_view, T PetRecord::*>;

constexpr Field<int> kWholes[] = {
    {"id", &PetRecord::id},           {"bind", &PetRecord::bind},     {"evo", &PetRecord::evo},
    {"type", &PetRecord::type},       {"index", &PetRecord::index},   {"potential", &PetRecord::potential},
    {"quality", &PetRecord::quality}, {"starlv", &PetRecord::starlv}, {"cl", &PetRecord::cl}};
constexpr Field<int64_t> kLarge[] = {
    {"oid", &PetRecord::oid}, {"exp", &PetRecord::exp}, {"degree", &PetRecord::degree}};
constexpr Field<std::optional<int>> kOptional[] = {
    {"level", &PetRecord::level}, {"tr", &PetRecord::tr}, {"wl", &PetRecord::wl}};

// Returns a null member pointer for an unknown key, which lets merge() try one table after
// another.
template <class T, size_t Count>
T PetRecord::*memberOf(const Field<T> (&fields)[Count], std::string_view key) {
    const auto found = std::ranges::find(fields, key, &Field<T>::first);
    return found == std::end(fields) ? nullptr : found->second;
}

using Rank = std::array<int64_t, 3>;  // the lower comes first

std::optional<Rank> rankByTable(const PetRecord& pet) {
    const PetRow* row = PetsConf::getPetsDataByPetId(pet.id);
    if (!row) return std::nullopt;
    // Quality is negated because lower ranks come first: 5 becomes -5 and stands before -4.
    return Rank{-row->quality, row->unlockLevel, row->id};
}

// Ranks by the record held under the pet's oid, not by the one passed in. Level 30 with unlock
// level 10 gives {-30, -10, 0}. The last place is always 0, so equal pets keep their order through
// the stable sort.
std::optional<Rank> rankOfOwned(const PetRecord& pet) {
    const PetRecord* owned = ObjInfoData::getInstance().getInfoByOid(pet.oid);
    if (!owned) return std::nullopt;
    const PetRow* row = PetsConf::getPetsDataByPetId(owned->id);
    return Rank{-int64_t(owned->level.value_or(0)), row ? -row->unlockLevel : 0};
}

}  // namespace

std::optional<PetRecord> PetRecord::from(const Value& fields) {
    if (!fields.isTable()) return std::nullopt;
    PetRecord record;
    record.merge(fields);
    return record;
}

void PetRecord::merge(const Value& fields) {
    for (const auto& [wireKey, value] : fields.fields()) {
        const std::string key = wireKey.toText();
        if (key == "name") {
            name = value.toText();
        } else if (key == "equip") {
            // The equipment is replaced as a whole, not merged item by item.
            equip = value;
        } else if (const auto number = value.maybeNumber()) {
            if (const auto member = memberOf(kWholes, key)) {
                this->*member = value.toInt();
            } else if (const auto large = memberOf(kLarge, key)) {
                // Read from the value itself, since a double is exact only up to 2^53 and an oid
                // has 64 bits.
                this->*large = value.toInt64();
            } else if (const auto optional = memberOf(kOptional, key)) {
                this->*optional = value.toInt();
            } else {
                numbers[key] = *number;
            }
        }
    }
}

double PetRecord::number(std::string_view key) const {
    const auto found = numbers.find(key);
    return found == numbers.end() ? 0 : found->second;
}

std::string PetRecord::shownName() const {
    const PetRow* row = PetsConf::getPetsDataByPetId(id);
    // A name that was told as empty still counts as told, and the row's name is then not used.
    return name.value_or(std::string(row ? row->name : ""));
}

void Func::sortPetList(std::span<PetRecord> pets, bool byTable) {
    std::vector<PetRecord*> places;
    std::vector<std::pair<Rank, PetRecord>> ranked;
    for (PetRecord& pet : pets) {
        const auto rank = byTable ? rankByTable(pet) : rankOfOwned(pet);
        if (!rank) continue;
        places.push_back(&pet);
        ranked.emplace_back(*rank, pet);
    }
    std::ranges::stable_sort(ranked, {}, [](const auto& entry) { return entry.first; });
    // The sorted copies go back only into places that had a ranked pet. If A has no rank and C
    // comes before B, then A, B, C becomes A, C, B. Copies are needed because writing straight
    // into the list would overwrite pets still to be moved.
    for (size_t i = 0; i < places.size(); ++i) *places[i] = ranked[i].second;
}

}  // namespace vuro
