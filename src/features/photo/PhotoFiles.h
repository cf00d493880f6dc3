#pragma once

#include <string>
#include <string_view>

// Where photos lie. Ids and pick codes come from outside, so paths hold only their digests.
namespace vuro::GetPhotoManager {

std::string getUserPhotoPath(std::string_view userId);  // makes the folder; ends in "/"
std::string digestName(std::string_view text);
std::string HexToBase32(std::string_view hex);
std::string getUserKey(std::string_view text);

// Replaces the target, also where it is on the screen.
bool MoveFile(const std::string& from, const std::string& to);

}  // namespace vuro::GetPhotoManager
