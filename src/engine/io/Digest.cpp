/*
 * Computes digests, checks signatures and turns bytes into text and back, with OpenSSL for the
 * cryptography and the kernel for chance. No state is kept between calls. The digests, the
 * password hash and random text all leave through hex(), and uuid() reshapes random text. A
 * digest, hash or random text that can't be made throws, while a failed check is false and
 * unreadable Base64 gives nothing.
 */
#include "engine/io/Digest.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <sys/random.h>

#include <charconv>
#include <cstdint>
#include <memory>
#include <stdexcept>

#include "base/Text.h"

namespace vuro::Digest {

namespace {

constexpr std::string_view kHexDigits = "0123456789abcdef";
constexpr std::string_view kBase64Digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::string_view kUnreserved = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";

std::string digest(const EVP_MD* kind, std::string_view bytes) {
    unsigned char result[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), result, &length, kind, nullptr)) {
        throw std::runtime_error("the digest is not available");
    }
    return hex({reinterpret_cast<const char*>(result), length});
}

}  // namespace

std::string md5(std::string_view bytes) { return digest(EVP_md5(), bytes); }

std::string sha256(std::string_view bytes) { return digest(EVP_sha256(), bytes); }

std::string hex(std::string_view bytes) {
    std::string text;
    // The byte is unsigned, so that the shift brings in no sign bits: 0xAF gives "af".
    for (const unsigned char byte : bytes) text += {kHexDigits[byte >> 4], kHexDigits[byte & 15]};
    return text;
}

std::string passwordHash(std::string_view password, std::string_view salt, int rounds) {
    // 32 bytes make 64 digits. The same password gives the same text only with the same salt and
    // rounds.
    std::string hash(32, '\0');
    if (!PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                           reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()), rounds,
                           EVP_sha256(), static_cast<int>(hash.size()),
                           reinterpret_cast<unsigned char*>(hash.data()))) {
        throw std::runtime_error("the password can't be hashed");
    }
    return hex(hash);
}

bool sameSecret(std::string_view one, std::string_view other) {
    // The sizes come first, because the comparison reads equally many bytes from both.
    return one.size() == other.size() && CRYPTO_memcmp(one.data(), other.data(), one.size()) == 0;
}

bool isSignedBy(std::string_view publicKey, std::string_view signature, std::string_view message) {
    const auto bytes = [](std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, bytes(publicKey), publicKey.size()), EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> check(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // No digest is named, since Ed25519 does its own hashing and takes the message in one piece. A
    // key of the wrong length yields no key object, and thus false.
    return key && check && EVP_DigestVerifyInit(check.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(check.get(), bytes(signature), signature.size(), bytes(message), message.size()) == 1;
}

std::string base64Encode(std::string_view bytes) {
    std::string text;
    uint32_t bits = 0;
    int held = 0;
    for (const unsigned char byte : bytes) {
        bits = bits << 8 | byte;
        // Bits already written stay above the held ones, and the mask hides them.
        for (held += 8; held >= 6; held -= 6) text += kBase64Digits[bits >> (held - 6) & 63];
    }
    // The last bits are filled up with zeros: "M" gives T, keeps the bits 01, and these become
    // 010000, which is Q. With padding that is "TQ==".
    if (held > 0) text += kBase64Digits[bits << (6 - held) & 63];
    text.append((4 - text.size() % 4) % 4, '=');
    return text;
}

std::optional<std::string> base64Decode(std::string_view text) {
    std::string bytes;
    uint32_t bits = 0;
    int held = 0;
    // Padding is cut off only at the end; a "=" further inside is no digit and spoils the text.
    for (const char letter : text.substr(0, text.find_last_not_of("=\r\n") + 1)) {
        if (letter == '\r' || letter == '\n') continue;
        const size_t digit = kBase64Digits.find(letter);
        if (digit == std::string_view::npos) return std::nullopt;
        bits = bits << 6 | static_cast<uint32_t>(digit);
        held += 6;
        if (held >= 8) bytes += static_cast<char>(bits >> (held -= 8));
    }
    // Two or three digits in the last group leave 4 or 2 bits over. Six mean a single digit, which
    // can't make a byte.
    if (held == 6) return std::nullopt;
    return bytes;
}

std::string percentEncode(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes) {
        if (kUnreserved.find(byte) != std::string_view::npos) {
            text += byte;
        } else {
            // Without the cast a byte above 0x7F could be printed as a negative number. The two
            // bytes of "é" in UTF-8 become %C3%A9.
            text += strformat("%%%02X", static_cast<unsigned char>(byte));
        }
    }
    return text;
}

std::string percentDecode(std::string_view text, bool plusIsBlank) {
    std::string bytes;
    for (size_t at = 0; at < text.size(); ++at) {
        const char* const digits = text.data() + at + 1;
        unsigned char byte = 0;
        if (text[at] == '%' && at + 2 < text.size() &&
            std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            bytes += static_cast<char>(byte);
            at += 2;
        } else {
            bytes += plusIsBlank && text[at] == '+' ? ' ' : text[at];
        }
    }
    return bytes;
}

std::string uuid() {
    std::string text = randomText(36);
    // The hyphens and marks replace random digits. Version 4 puts a 4 at place 14 and one of 8, 9,
    // a or b at place 19: an "e" there is 14, 14 % 4 is 2, and digit 10 is "a".
    text[8] = text[13] = text[18] = text[23] = '-';
    text[14] = '4';
    text[19] = kHexDigits[8 + kHexDigits.find(text[19]) % 4];
    return text;
}

std::string randomText(size_t length) {
    // An odd length rounds up: 5 takes 3 bytes, whose 6 digits are cut to 5.
    std::string bytes((length + 1) / 2, '\0');
    for (size_t filled = 0; filled < bytes.size();) {
        const ssize_t count = getrandom(bytes.data() + filled, bytes.size() - filled, 0);
        // A call that a signal interrupts is repeated, and one that gives fewer bytes is
        // continued.
        if (count < 0 && errno != EINTR) throw std::runtime_error("the system gives no random bytes");
        if (count > 0) filled += static_cast<size_t>(count);
    }
    return hex(bytes).substr(0, length);
}

}  // namespace vuro::Digest
