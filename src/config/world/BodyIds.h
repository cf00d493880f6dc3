#pragma once

#include <cstdint>

#include "core/constants/Objects.h"

namespace vuro {

// The 3D form of body n is kBody3DBase + n.
inline constexpr int kBody3DBase = 1000000;

// Each role has a band of 50 weapon shapes, one of clothes and one of hair.
inline constexpr int kBandSize = 50, kFirstWeaponShape = 3000, kFirstClothes = 4000, kFirstHair = 5000;

// The role (1 to 14) of a role body in either form, 3 or 1000003; 0 for every other body.
constexpr int roleNumber(int64_t body) {
    const int64_t number = body > kBody3DBase ? body - kBody3DBase : body;
    return number >= 1 && number <= g_ROLE_JOB_MAX ? static_cast<int>(number) : 0;
}

constexpr int firstWeaponShape(int role) { return kFirstWeaponShape + kBandSize * (role - 1); }
constexpr int roleBodyModel(int role) { return kBody3DBase + role; }
constexpr int roleWeaponModel(int role) { return kBody3DBase + firstWeaponShape(role); }
constexpr int roleClothesModel(int role) { return kBody3DBase + kFirstClothes + kBandSize * (role - 1); }
constexpr int roleHairModel(int role) { return kBody3DBase + kFirstHair + kBandSize * (role - 1); }

// The body that a role shows on a seat of a shared mount: sitting, with its hair on.
constexpr int seatedBody(int role) { return g_ROLE_JOB_MAX + role; }

}  // namespace vuro
