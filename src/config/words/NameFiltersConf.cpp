/*
 * Tests names against the chat's list and then against a list of its own, which is read from its
 * folder on first use and kept.
 */
#include "config/words/NameFiltersConf.h"

#include "config/words/FilterFontConf.h"

namespace vuro {

namespace NameFiltersConf {

namespace {

const WordFilter& filter() {
    static const WordFilter instance(WordFilter::readFolder("config/words/names"));
    return instance;
}

}  // namespace

const std::vector<std::string>& getData() { return filter().words(); }
std::optional<std::string> getWordByIndex(int position) { return filter().wordAt(position); }
std::optional<WordFilter::Hit> checkFilterByWord(std::string_view name) { return filter().find(name); }

}  // namespace NameFiltersConf

std::optional<std::string> checkName(std::string_view name) {
    // A name that isn't UTF-8 returns here with "(string error)", so the second list sees only
    // valid text.
    if (auto word = FilterFontConf::checkFilterByWordEx(name)) return word;
    const auto hit = NameFiltersConf::checkFilterByWord(name);
    return hit ? std::optional(hit->word) : std::nullopt;
}

}  // namespace vuro
