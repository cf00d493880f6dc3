#pragma once

// What testers see in the guild's windows.
namespace vuro::GuildSamples {

inline constexpr char kLongestName[] = "乾元山金光洞太乙真人门下";

void join();  // makes the player the leader of a made-up guild, unless he has a guild

}  // namespace vuro::GuildSamples
