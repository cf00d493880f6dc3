#include "ui/effects/ResourceRetain.h"

#include <map>

#include "engine/anim/KMAnimation.h"
#include "engine/io/Files.h"

namespace vuro {
namespace {

using HoldsByPath = std::map<std::string, AnimationCache::Hold>;

HoldsByPath& holdsOf(int ownerType) {
    static auto& resourceList = *new std::map<int, HoldsByPath>;
    return resourceList[ownerType];
}

}  // namespace

bool ResourceRetain::ResourceFileRetain(std::string_view path, int ownerType) {
    const AnimationCache::Hold hold = AnimationCache::hold(path);
    if (hold) holdsOf(ownerType)[Files::normalized(path)] = hold;
    return hold != nullptr;
}

void ResourceRetain::ResourceFileRelease(std::string_view path, int ownerType) {
    holdsOf(ownerType).erase(Files::normalized(path));
}

void ResourceRetain::ResourceTypeRelease(int ownerType) { holdsOf(ownerType).clear(); }

}  // namespace vuro
