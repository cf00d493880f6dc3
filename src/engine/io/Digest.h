#pragma once

#include <optional>
#include <string>
#include <string_view>

// Digests, text encodings of bytes, and chance that is fit for secrets. Any thread may call.
namespace vuro::Digest {

// Lower-case hexadecimal.
std::string md5(std::string_view bytes);
std::string sha256(std::string_view bytes);
std::string hex(std::string_view bytes);

// Slow on purpose (PBKDF2 with SHA-256), for passwords.
std::string passwordHash(std::string_view password, std::string_view salt, int rounds);

// Compares without telling, by the time it takes, where two secrets differ.
bool sameSecret(std::string_view one, std::string_view other);

// Ed25519, with key and signature as raw bytes.
bool isSignedBy(std::string_view publicKey, std::string_view signature, std::string_view message);

std::string base64Encode(std::string_view bytes);
std::optional<std::string> base64Decode(std::string_view text);  // line breaks are skipped, padding may be missing

// Every byte but letters, digits and "-._~" becomes %XX.
std::string percentEncode(std::string_view bytes);
// A % without two digits stands for itself. Forms and queries write a blank as "+".
std::string percentDecode(std::string_view text, bool plusIsBlank = false);

std::string uuid();                     // random; 36 lower-case characters with the four hyphens
std::string randomText(size_t length);  // lower-case hexadecimal digits

}  // namespace vuro::Digest
