#pragma once

// What NPCs ask for their services, in silver. Their menus show these figures.
namespace vuro::server {

inline constexpr int kRoomPrice = 200, kPetalPrice = 500, kAdoptionPrice = 500, kTwoSeaterPrice = 500;
inline constexpr int kPetGearPrice = 3000, kBabyGoodsPrice = 15'000;
inline constexpr int kGamePrize = 600;  // for who wins; nothing is at stake

}  // namespace vuro::server
