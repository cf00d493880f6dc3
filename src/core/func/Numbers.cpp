/*
 * Formats numbers for display and offers small bit and random helpers. Awkward arguments are bent
 * into range instead of refused: decimals into 0 to 99, an upper bound below the lower one up to
 * it. Texts that need digits without a sign share one helper.
 */
#include "core/func/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "base/Random.h"
#include "base/Text.h"

namespace vuro::Func {
namespace {

// Negating as unsigned keeps INT64_MIN exact: its magnitude, 2^63, does not fit int64_t.
uint64_t magnitude(int64_t value) {
    return value < 0 ? 0 - static_cast<uint64_t>(value) : static_cast<uint64_t>(value);
}

}  // namespace

std::string numToStr(double number, int decimals) { return strformat("%.*f", std::clamp(decimals, 0, 99), number); }

std::string toMoneyStr(std::optional<int64_t> amount) {
    if (!amount) return "???";
    if (*amount < 10000) return std::to_string(*amount);
    return valueToString(*amount / 10000, ".", *amount / 1000 % 10, "万");
}

std::string breakNumber(const Value& value, std::string_view separator) {
    int64_t whole = value.toInt64();
    // Steps down when the whole part lies above the value, so that -1.5 shows as -2.
    if (value.toNumber() < static_cast<double>(whole) && whole > INT64_MIN) --whole;
    std::string digits = std::to_string(magnitude(whole));
    // From the right, so positions still to come do not shift.
    for (size_t end = digits.size(); end > 3; end -= 3) digits.insert(end - 3, separator);
    return whole < 0 ? '-' + digits : digits;
}

std::string ten2two(int64_t value) {
    char digits[64];
    return {digits, std::to_chars(digits, std::end(digits), magnitude(value), 2).ptr};
}

int64_t getIntPart(double number) {
    const bool almostWhole = number > 0 && std::ceil(number) - number < 1e-10;
    return Value(almostWhole ? std::ceil(number) : number).toInt64();
}

int getBitByInt(int64_t value, int bit) { return bit < 0 ? 0 : static_cast<int32_t>(value) >> std::min(bit, 31) & 1; }

int mathRandom(int low, int high) { return Random::between(low, std::max(low, high)); }

std::vector<int> getRandomArrIndex(int n) {
    std::vector<int> order;
    for (int number = 1; number <= n; ++number) {
        order.push_back(number);
        // The new number trades places with a random slot, its own included, so none is lost or
        // doubled.
        std::swap(order.back(), order[static_cast<size_t>(mathRandom(0, number - 1))]);
    }
    return order;
}

}  // namespace vuro::Func
