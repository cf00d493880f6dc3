#pragma once

#include <array>
#include <cstdint>

#include "base/Value.h"

namespace vuro::server {

class Server;
struct Role;

// The indices of `AbilityKeysConf`. Those from ZLV on count in thousandths.
// clang-format off
enum class Attr {
    LI, TI, MIN, NAI, XIN,
    HP, MHP, JN, MJN, GJ, FS, JS, JR, LQ, MZ, SB,
    ZLV, ZK, FL, FK, BS, BJ, ZLIAO, WLA, WLS, FSA, FSS, XX, WHJL, FZJL, ZLXG,
    Count
};
// clang-format on

struct Attributes {
    int64_t& operator[](Attr attr) { return values[static_cast<size_t>(attr)]; }
    int64_t operator[](Attr attr) const { return values[static_cast<size_t>(attr)]; }
    // By the index or key that a table or record gives; an unknown one is ignored.
    void add(int index, int64_t amount);
    void add(std::string_view key, int64_t amount);

    int64_t degree() const;  // the fighting power
    Value record() const;    // by short key, with `degree`

    std::array<int64_t, static_cast<size_t>(Attr::Count)> values{};
    int64_t skillPower = 0;  // the fighting power of raised skills
};

// What the level gives, and the bonuses on top. A bonus to one of the five base attributes feeds the derived ones by
// `AbilityChangeConf`. Life and mana are full. Job 0 stands for a pet or monster.
Attributes attributesAt(int level, int job, const Attributes& bonuses = {});

// With the bonuses that the features add in `Server::addingBonuses`.
Attributes attributesOf(const Server& server, const Role& role);

}  // namespace vuro::server
