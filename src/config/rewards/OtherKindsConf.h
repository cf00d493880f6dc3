#pragma once

#include <optional>
#include <span>
#include <string_view>

// Single notices and values that belong to no other table.
namespace vuro::OtherKindsConf {

inline constexpr int kCoopWeekday = 1;  // p2: 1 Sunday to 7 Saturday
inline constexpr int kCoopHours = 2, kLackOfContribution = 4;
inline constexpr int kWorldChatGate = 3, kScoreScreenGate = 11, kJobChatGate = 12, kLocalChatGate = 22;  // p2: level
inline constexpr int kTheme = 23, kThemeSwitch = 24;

inline constexpr int kWorldVoicePrice = 10'000;  // silver, for a voice message to the world

struct Row {
    int index;
    std::string_view p1, p2;

    int p2Number() const;  // 0 when there is none
};

std::span<const Row> getData();
const Row* getDataByIndex(int index);

// The notice with which a gate refuses a player of that level; nothing when he passes.
std::optional<std::string_view> refusalAt(int gate, int level);

}  // namespace vuro::OtherKindsConf
