#pragma once

#include <array>
#include <span>
#include <string_view>

namespace vuro {

// A cultivation that strengthens all pets of a player.
struct SummonerDisciplineRow {
    using ByLevel = std::array<int, 15>;

    int skillId = 0;
    std::string_view skillName, skillDesc;
    ByLevel needExp{}, needMoney{};
};

namespace SummonerDisciplineSkillsConf {

std::span<const SummonerDisciplineRow> data();
const SummonerDisciplineRow* getInfo(int skillId);

}  // namespace SummonerDisciplineSkillsConf

}  // namespace vuro
