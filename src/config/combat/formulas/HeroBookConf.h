#pragma once

#include <array>

#include "config/combat/formulas/LevelFormula.h"

// The hero book. Unknown ids answer with the empty text and zeros.
namespace vuro {

struct HeroBookHeroRow {
    int heroId = 0;
    std::string_view heroName;
    int heroQuality = 1, heroIcon = 0, starId = 0;
    std::string_view descFormula;
    int formulaKey = 0;
    std::string_view heroDesc;
};

namespace HeroBookHeroConf {

const HeroBookHeroRow* getInfo(int id);
std::string getDesc(int id, std::optional<int> level);
AttributeBonus calValue(int id, std::optional<int> level);

}  // namespace HeroBookHeroConf

// A bond of four heroes, one of each quality.
struct HeroBookKarmaRow {
    int karmaId = 0;
    std::string_view karmaName;
    std::array<int, 4> heroId{};
    std::string_view descFormula1;
    int formulaKey1 = 0;
    std::string_view descFormula2;
    int formulaKey2 = 0;
    std::string_view karmaDesc;
};

namespace HeroBookKarmaConf {

const HeroBookKarmaRow* getInfo(int id);
std::string getDesc(int id, std::optional<int> level);
std::array<AttributeBonus, 2> calValue(int id, std::optional<int> level);

}  // namespace HeroBookKarmaConf

}  // namespace vuro
