#pragma once

#include "config/words/WordFilter.h"

namespace vuro {

// The words that chat allows but names don't: those of res/config/words/names.
namespace NameFiltersConf {

const std::vector<std::string>& getData();
std::optional<std::string> getWordByIndex(int position);  // from 1
std::optional<WordFilter::Hit> checkFilterByWord(std::string_view name);

}  // namespace NameFiltersConf

// The word for which the name of a role, guild or baby is refused, from the chat's list or from this one.
std::optional<std::string> checkName(std::string_view name);

}  // namespace vuro
