#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// The client's own number of an order: 24 digits of base 32, two hexadecimal ones and a check digit.
namespace vuro::JavaGameInterface {

std::string createOrderSerial();
std::string orderSerialOf(std::string_view md5Digest, int64_t charId);

std::string setStrCheckCode(std::string_view text);  // with its check digit, which is never 0

// The characters `first` to `last`, counted from 1: eight at most, and up to the first that is no hexadecimal digit.
uint32_t hexStringToNumber(std::string_view text, size_t first, size_t last);

}  // namespace vuro::JavaGameInterface
