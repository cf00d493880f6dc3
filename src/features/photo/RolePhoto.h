#pragma once

#include <cstdint>
#include <string>

namespace vuro {

class Node;

inline constexpr int kRolePhotoSlot = 1;

// Covers the holder with that role's photo once it has been fetched. Without a photo the holder shows as it is.
void showRolePhoto(Node& holder, int64_t charid);
void showPhotoFile(Node& holder, const std::string& path);

}  // namespace vuro
