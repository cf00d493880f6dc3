/*
 * Percent-encodes and decodes text byte by byte; the two encoders differ only in the signs they
 * spare.
 */
#include "core/func/Url.h"

#include <charconv>

#include "base/Text.h"

namespace vuro::Func {
namespace {

std::string percentEncoded(std::string_view text, std::string_view spared) {
    std::string encoded;
    for (const char byte : text) {
        const bool plain = (byte >= '0' && byte <= '9') || (byte >= 'a' && byte <= 'z') ||
                           (byte >= 'A' && byte <= 'Z') || spared.find(byte) != std::string_view::npos;
        // Each byte of a UTF-8 character gets its own group, so "中" becomes %e4%b8%ad. The cast
        // keeps bytes from 128 on from turning into negative numbers.
        encoded += plain ? std::string(1, byte) : strformat("%%%02x", static_cast<unsigned char>(byte));
    }
    return encoded;
}

}  // namespace

std::string URLEncode(std::string_view text) { return percentEncoded(text, "!$()*+,-.:;@_"); }

std::string URLEncodeAll(std::string_view text) { return percentEncoded(text, ""); }

std::string URLDecode(std::string_view text) {
    std::string decoded;
    for (size_t at = 0; at < text.size(); ++at) {
        auto byte = static_cast<unsigned char>(text[at]);
        if (byte == '%') {
            const char* digits = text.data() + at + 1;
            // The length test comes first, so both digits lie inside the text; the pointer test
            // then refuses "%4g", where only one digit was read.
            if (at + 2 >= text.size() || std::from_chars(digits, digits + 2, byte, 16).ptr != digits + 2) break;
            at += 2;
        }
        decoded += static_cast<char>(byte);
    }
    return decoded;
}

}  // namespace vuro::Func
