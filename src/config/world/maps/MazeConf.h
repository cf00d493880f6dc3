#pragma once

// The maze that the server builds. It is made of square blocks: rooms at odd places, and walls or passages between.
namespace vuro::MazeConf {

inline constexpr int kMapId = 2006;
inline constexpr int kBlockCells = 8;
inline constexpr int kColumns = 19, kRows = 13;  // blocks
inline constexpr int kFloorTiles = 1;            // of MapMigongConf
inline constexpr int kLongestWay = 70;           // cells that one tap may walk, so that no tap solves it

constexpr int middleCellOf(int block) { return block * kBlockCells + kBlockCells / 2; }

inline constexpr int kStartX = middleCellOf(1), kStartY = middleCellOf(kRows / 2 - 1);
inline constexpr int kExitX = middleCellOf(kColumns - 2), kExitY = middleCellOf(kRows / 2 + 1);
static_assert(kColumns % 2 == 1 && kRows % 4 == 1, "start and exit must lie in rooms");

}  // namespace vuro::MazeConf
