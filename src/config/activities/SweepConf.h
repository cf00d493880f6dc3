#pragma once

#include <string_view>

// The activities whose remaining runs can be swept.
namespace vuro::SweepConf {

inline constexpr int kJuniorBoss = 1, kSeniorBoss = 12;
inline constexpr int kFirstGeneral = 2, kLastGeneral = 7;  // shown and swept as one, under the first

struct Row {
    int sid;
    int id;  // of the activity
    std::string_view name;

    constexpr bool needsGuild() const { return sid == kJuniorBoss || sid == kSeniorBoss; }
};

inline constexpr Row kRows[] = {{kJuniorBoss, 1003, "帮派boss（初级）"},
                                {kSeniorBoss, 1003, "帮派boss（高级）"},
                                {kFirstGeneral, 1027, "斩将曜穹"},
                                {8, 1017, "惩凶除恶"},
                                {9, 1010, "诛仙剑阵"},
                                {11, 1022, "曜穹异境"}};

}  // namespace vuro::SweepConf
