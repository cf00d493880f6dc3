#include "features/pay/OrderSerial.h"

#include <algorithm>
#include <charconv>

#include "base/Clock.h"
#include "base/Random.h"
#include "base/Text.h"
#include "core/state/MyInfo.h"
#include "engine/io/Digest.h"
#include "engine/platform/KMGameInterface.h"
#include "engine/platform/Platform.h"

namespace vuro::JavaGameInterface {

namespace {

constexpr int64_t kModulus = 4'294'967'295;  // one less than 2^32, as the back-end computes it
constexpr std::string_view kBase32 = "0123456789abcdefghijklmnopqrstuv";
constexpr size_t kWordDigits = 8;

}  // namespace

std::string createOrderSerial() {
    std::string uuid = KMGameInterface::getRandUUID();
    if (Platform::isAndroid()) std::erase(uuid, '-');
    const std::string seed = valueToString(uuid, "-", int64_t(Clock::wall()) % kModulus, "-", MyInfo.charid % kModulus,
                                           "-", Random::between(1000, 9999));
    return orderSerialOf(Digest::md5(seed), MyInfo.charid);
}

std::string orderSerialOf(std::string_view md5Digest, int64_t charId) {
    const auto wordAt = [&](size_t n) {
        return hexStringToNumber(md5Digest, n * kWordDigits + 1, (n + 1) * kWordDigits);
    };
    std::string serial;
    unsigned topBits = 0;
    for (uint32_t word : {wordAt(0) ^ wordAt(3), wordAt(1), wordAt(2), uint32_t(charId % kModulus)}) {
        for (int digit = 0; digit < 6; ++digit, word >>= 5) serial += kBase32[word & 31];
        topBits = topBits * 4 + word;
    }
    return setStrCheckCode(serial + strformat("%02x", topBits));
}

std::string setStrCheckCode(std::string_view text) {
    if (text.empty()) return "";
    size_t sum = 0;
    for (const unsigned char byte : text) sum += byte;
    return valueToString(text, 9 - sum % 9);
}

uint32_t hexStringToNumber(std::string_view text, size_t first, size_t last) {
    if (first < 1 || first > text.size() || last < first) return 0;
    const std::string_view digits = text.substr(first - 1, std::min(last - first + 1, kWordDigits));
    uint32_t number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number, 16);
    return number;
}

}  // namespace vuro::JavaGameInterface
