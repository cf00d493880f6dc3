#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Value.h"

namespace vuro::Func {

std::string numToStr(double number, int decimals);

// From 10000 on in units of ten thousand, cut to one decimal: "1.2万". No amount is "???".
std::string toMoneyStr(std::optional<int64_t> amount);

std::string breakNumber(const Value& value, std::string_view separator = ",");  // "1,234,567"
std::string ten2two(int64_t value);                                             // the magnitude in base 2

// Towards zero, but a rounding error short of a positive whole number counts as that number.
int64_t getIntPart(double number);

int getBitByInt(int64_t value, int bit);  // of the low 32 bits, with the sign above them

int mathRandom(int low, int high);          // both included
std::vector<int> getRandomArrIndex(int n);  // 1 to n in a random order

}  // namespace vuro::Func
