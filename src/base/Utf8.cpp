/*
 * Decodes, checks and rebuilds UTF-8. The functions that walk a text from its front do so through
 * next, so they agree on where characters begin and end. The result of firstCharacters and
 * firstBytes is a view into the source.
 */
#include "base/Utf8.h"

#include <algorithm>
#include <utility>

namespace vuro::utf8 {

char32_t next(std::string_view text, size_t& at) {
    // Moves one byte at once, so each failing return below has already passed the bad byte and
    // callers' loops can't stall.
    const auto lead = static_cast<unsigned char>(text[at++]);
    if (lead < 0x80) return lead;
    // A stray continuation byte or a lead from 0xF8 up gives 0 and is refused.
    const size_t following = lead >= 0xF8 ? 0 : lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
    if (following == 0 || at + following > text.size()) return kReplacement;
    // Keeps the lead's own bits: five, four or three of them. E2 82 AC starts with 2, becomes 0x82
    // and ends as 0x20AC.
    char32_t character = lead & (0x3Fu >> following);
    for (size_t i = 0; i < following; ++i) {
        const auto byte = static_cast<unsigned char>(text[at + i]);
        if ((byte & 0xC0) != 0x80) return kReplacement;
        character = character << 6 | (byte & 0x3F);
    }
    // The least character for each length. C0 80 would decode to 0, which belongs in one byte, so
    // it is refused.
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    const bool surrogate = character >= 0xD800 && character <= 0xDFFF;
    if (character < least[following] || character > 0x10FFFF || surrogate) return kReplacement;
    at += following;
    return character;
}

char32_t last(std::string_view text) {
    if (text.empty()) return 0;
    // Goes back over at most three continuation bytes to find the lead.
    size_t at = text.size() - 1;
    while (at > 0 && text.size() - at < 4 && (text[at] & 0xC0) == 0x80) --at;
    return next(text, at);
}

void append(std::string& text, char32_t character) {
    const int following = character < 0x80 ? 0 : character < 0x800 ? 1 : character < 0x10000 ? 2 : 3;
    constexpr char32_t leadBits[] = {0, 0xC0, 0xE0, 0xF0};
    // 0xE9 has one following byte: the lead is 0xC0 | 3, or C3, and the next is 0x80 | 0x29, or
    // A9.
    text += static_cast<char>(leadBits[following] | character >> (6 * following));
    for (int i = following - 1; i >= 0; --i) text += static_cast<char>(0x80 | (character >> (6 * i) & 0x3F));
}

bool isValid(std::string_view text) {
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        // A replacement sign that really stands in the text takes three bytes; only a failure
        // moves by one.
        if (next(text, at) == kReplacement && at - start == 1) return false;
    }
    return true;
}

bool isInvisible(char32_t character) {
    // Controls, joiners, direction marks, odd spaces, fillers, private use, variation selectors, skin tones and tags.
    constexpr std::pair<char32_t, char32_t> kRanges[] = {
        {0, 0x1F},        {0x7F, 0x9F},     {0xAD, 0xAD},     {0x34F, 0x34F},     {0x61C, 0x61C},
        {0x115F, 0x1160}, {0x17B4, 0x17B5}, {0x180B, 0x180E}, {0x2000, 0x200F},   {0x2028, 0x202F},
        {0x205F, 0x206F}, {0x2800, 0x2800}, {0x3164, 0x3164}, {0xE000, 0xF8FF},   {0xFE00, 0xFE0F},
        {0xFEFF, 0xFEFF}, {0xFFA0, 0xFFA0}, {0xFFF9, 0xFFFC}, {0x1F3FB, 0x1F3FF}, {0xE0000, 0xE0FFF}};
    return std::ranges::any_of(
        kRanges, [=](const auto& range) { return character >= range.first && character <= range.second; });
}

std::string visible(std::string_view text) {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        const size_t start = at;
        const char32_t character = next(text, at);
        // Copies the source bytes, so a malformed byte stays as it was: the replacement sign it
        // reads as isn't in the ranges.
        if (character == '\n' || character == '\t' || !isInvisible(character)) result += text.substr(start, at - start);
    }
    return result;
}

std::string repaired(std::string_view text) {
    std::string result;
    // Each malformed byte becomes a three-byte sign, so the text may grow.
    for (size_t at = 0; at < text.size();) append(result, next(text, at));
    return result;
}

size_t length(std::string_view text) {
    size_t count = 0;
    for (size_t at = 0; at < text.size(); ++count) next(text, at);
    return count;
}

std::string_view firstCharacters(std::string_view text, size_t count) {
    size_t at = 0;
    for (; at < text.size() && count > 0; --count) next(text, at);
    return text.substr(0, at);
}

std::string_view firstBytes(std::string_view text, size_t bytes) {
    if (text.size() <= bytes) return text;
    // If the first byte left out is a continuation, the cut lies inside a character and moves back
    // to its lead: two bytes of "aé" give "a".
    size_t end = bytes;
    while (end > 0 && bytes - end < 3 && (text[end] & 0xC0) == 0x80) --end;
    return text.substr(0, end);
}

}  // namespace vuro::utf8
