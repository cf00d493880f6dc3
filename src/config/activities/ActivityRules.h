#pragma once

// The activities that client and server know by id, and what both know of their limits.
namespace vuro::Activities {

inline constexpr int bangPaiRenWuId = 1016, xingJiangXiaFanId = 1009, diShaXingYunId = 1042;
inline constexpr int qiYuanId = 2003, qiXinXieLiId = 2010, xinJiDaMaoXianId = 2021;
inline constexpr int kGuildGauntlet = 1013, kDemonHunt = 1014, kCampWar = 2001, kGuildBandits = 2008;

inline constexpr int kCampScoreTarget = 8000, kMostDoublePoints = 1000, kInnerDemons = 15;

}  // namespace vuro::Activities
