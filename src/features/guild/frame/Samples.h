#pragma once

// What testers see in the guild's windows.
namespace vuro::GuildSamples {

inline constexpr char kLongestName[] = "乾元山金光洞太乙真人门下";

inline const char* nameAt(int index) {
    constexpr const char* kNames[] = {kLongestName, "云无涯", "慕容听雪", "柳青岚", "萧长风", "上官若水", "叶惊鸿"};
    return kNames[index % 7];
}

void join();  // makes the player the leader of a made-up guild, unless he has a guild

}  // namespace vuro::GuildSamples
