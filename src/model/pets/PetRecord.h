#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <span>
#include <string>

#include "base/Value.h"

namespace vuro {

// What the server has told of a pet, a star general, the baby companion or a player. Each message tells only a part.
struct PetRecord {
    static constexpr int kStarGeneralType = 7;

    int64_t oid = 0;
    int id = 0;  // key of PetsConf; a star general's index; a player's body
    std::optional<int> level;
    std::optional<int> tr;  // precious
    int bind = 0;
    int evo = 0;  // 1: has advanced
    int type = 0;
    int index = 0;                    // of a star general
    std::optional<std::string> name;  // may be typed by a player
    int64_t exp = 0, degree = 0;
    int potential = 0;  // unspent points
    int quality = 0, starlv = 0;
    int cl = 0;             // colour scheme of the body
    std::optional<int> wl;  // wuxing level
    Value equip;            // item records under their wire keys
    // Every other number by its key: attributes ("GJ"), aptitudes ("llf"), a player's "zl" and point plans.
    std::map<std::string, double, std::less<>> numbers;

    // Nothing for anything but a table.
    static std::optional<PetRecord> from(const Value& fields);
    void merge(const Value& fields);

    double number(std::string_view key) const;  // 0 when it was never told
    std::string shownName() const;              // its own, else that of its row; not escaped
};

namespace Func {

// By table: higher quality, then lower unlock level, then lower id. Else by the owned pets' records: higher level,
// then higher unlock level. Pets without a row or record keep their places.
void sortPetList(std::span<PetRecord> pets, bool byTable = false);

}  // namespace Func

}  // namespace vuro
