#pragma once

#include <optional>
#include <string_view>
#include <vector>

// The posts of a guild and what each may do. The numbers are the wire's, and not in the order of rank.
namespace vuro::GuildPosts {

inline constexpr int kNone = -1, kLeader = 0, kVice = 1, kElite = 2, kMember = 3, kElder = 4, kHallMaster = 5;

std::string_view nameOf(int post);  // empty for an unknown one
int placeOf(int post);              // 0 is the highest; an unknown post comes last

constexpr bool mayRename(int post) { return post == kLeader || post == kVice; }
// Edits the notice, handles join requests, appoints, and resets the boss.
constexpr bool isOfficer(int post) { return mayRename(post) || post == kElder || post == kHallMaster; }
constexpr bool mayKick(int post) { return isOfficer(post) && post != kHallMaster; }
// Nobody acts on an equal or a higher post.
inline bool outranks(int post, int other) { return placeOf(post) < placeOf(other); }

// What the holder of `own` may make of the holder of `current`.
std::vector<int> offered(int own, int current);
// One step up where that is offered, else the highest post that is.
std::optional<int> suggested(int own, int current);

}  // namespace vuro::GuildPosts
