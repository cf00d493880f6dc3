/*
 * Keeps text settings in the Store with key and value both spelled in letters and closed by a
 * common tail, while integers go in as they are. Writing goes through storedForm for both halves.
 * Reading takes the tail as proof that a value was written this way, and otherwise looks under the
 * plain key.
 */
#include "core/func/UserSettings.h"

#include "core/constants/Paths.h"
#include "engine/io/Files.h"
#include "engine/io/Store.h"

namespace vuro {
namespace {

// Has to begin with a character outside A to P, because decodeStringA finds the end of the letters
// by it.
constexpr std::string_view kTail = g_UserConfig_TailKey;

std::string storedForm(std::string_view text) { return encodeStringA(text).append(kTail); }

}  // namespace

std::string encodeStringA(std::string_view text) {
    std::string letters;
    // Unsigned, so that the shift can't give a negative half for bytes above 127. The byte 0x61
    // becomes "GB": 6 and 1 counted from A.
    for (const unsigned char byte : text) {
        letters += static_cast<char>('A' + (byte >> 4));
        letters += static_cast<char>('A' + (byte & 15));
    }
    return letters;
}

std::string decodeStringA(std::string_view letters) {
    letters = letters.substr(0, letters.find_first_not_of("ABCDEFGHIJKLMNOP"));
    std::string text;
    // A last letter without a partner is dropped.
    for (size_t at = 0; at + 1 < letters.size(); at += 2) {
        text += static_cast<char>((letters[at] - 'A') << 4 | (letters[at + 1] - 'A'));
    }
    return text;
}

std::string getUserString(std::string_view key) {
    const std::string stored = Store::getString(storedForm(key));
    return stored.ends_with(kTail) ? decodeStringA(stored) : Store::getString(key);
}

std::vector<std::string> userKeys(std::string_view beginning) {
    // No tail here: the search is for a beginning, and since each byte has its own two letters,
    // "ab" encoded also begins "abc" encoded.
    std::vector<std::string> keys = Store::textKeys(encodeStringA(beginning));
    std::erase_if(keys, [](const std::string& key) { return !key.ends_with(kTail); });
    for (std::string& key : keys) key = decodeStringA(key);
    return keys;
}

void setUserString(std::string_view key, std::string_view value) {
    Store::setString(storedForm(key), storedForm(value));
}

int64_t getUserInt(std::string_view key) { return Store::getInt(key); }

void setUserInt(std::string_view key, int64_t value) { Store::setInt(key, value); }

std::string readFile(std::string_view path) {
    std::string stored = getUserString(path);
    // A setting stored as "" counts as missing here, so the file is read instead.
    return stored.empty() ? Files::read(path).value_or("") : stored;
}

void writeFile(std::string_view path, std::string_view text) { setUserString(path, text); }

bool Save2File(const std::string& path, std::string_view bytes) { return Files::write(path, bytes); }

std::optional<std::string> Read2String(std::string_view path) { return Files::read(path); }

}  // namespace vuro
