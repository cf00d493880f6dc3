#pragma once

#include <cstdint>

// What the client shows of the picture quiz, and the server pays.
namespace vuro::QuizEventRules {

inline constexpr int totalHelpNum = 3;
inline constexpr int kRightForGift = 6;

// A wrong answer is worth a fifth of a right one.
constexpr int64_t worth(int64_t each, int64_t right, int64_t wrong) { return each * right + each * wrong / 5; }
constexpr int64_t expFor(int level, int right, int wrong) { return worth(3000 + 80 * level, right, wrong); }
constexpr int64_t silverFor(int level, int right, int wrong) { return worth(1900 + 30 * level, right, wrong); }

}  // namespace vuro::QuizEventRules
