#pragma once

#include "config/words/WordFilter.h"

// The words that no player's text may hold: those of res/config/words/chat, both quotes and the percent sign.
namespace vuro::FilterFontConf {

inline constexpr std::string_view kMask = "~@~";

const std::vector<std::string>& getData();
std::optional<std::string> getWordByIndex(int position);  // from 1

// A banned word of the text; "(string error)" for a text that is not UTF-8.
std::optional<std::string> checkFilterByWordEx(std::string_view text);
// With a mask for each banned word, or for all of a text that is not UTF-8, and without the invisible characters that
// could part a word.
std::string replaceFilterByWordEx(std::string_view text);

}  // namespace vuro::FilterFontConf
