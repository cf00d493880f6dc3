#pragma once

#include <string_view>

// Keeps an animation file loaded for as long as any owner type holds it. The numbers are the callers' choice.
namespace vuro::ResourceRetain {

bool ResourceFileRetain(std::string_view path, int ownerType = 0);  // false when the file can't be loaded
void ResourceFileRelease(std::string_view path, int ownerType = 0);
void ResourceTypeRelease(int ownerType);

}  // namespace vuro::ResourceRetain
