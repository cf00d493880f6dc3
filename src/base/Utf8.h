#pragma once

#include <string>
#include <string_view>

// Every byte that is not part of a well-formed character counts as one character, the replacement sign.
namespace vuro::utf8 {

inline constexpr char32_t kReplacement = 0xFFFD;

// Reads the character at `at`, which must lie inside the text, and moves `at` behind it.
char32_t next(std::string_view text, size_t& at);
char32_t last(std::string_view text);  // 0 of an empty text
void append(std::string& text, char32_t character);

bool isValid(std::string_view text);
bool isInvisible(char32_t character);        // drawn as nothing, or as a gap that passes for the end of a word
std::string visible(std::string_view text);  // without those, but with its line breaks and tabs
std::string repaired(std::string_view text);
size_t length(std::string_view text);
std::string_view firstCharacters(std::string_view text, size_t count);
std::string_view firstBytes(std::string_view text, size_t bytes);  // never cuts a character in two

}  // namespace vuro::utf8
