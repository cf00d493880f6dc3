/*
 * Checks and masks text against one word list, after two steps in a fixed order: text that isn't
 * UTF-8 is turned away, then invisible characters are taken out.
 */
#include "config/words/FilterFontConf.h"

#include "base/Utf8.h"

namespace vuro::FilterFontConf {

namespace {

const WordFilter& filter() {
    // Built on first use and kept, so the folder is read once; C++ makes this initialisation
    // thread-safe.
    static const WordFilter instance = [] {
        std::vector<std::string> words = WordFilter::readFolder("config/words/chat");
        // Added last, so they take the highest positions.
        words.insert(words.end(), {"\"", "'", "%"});
        return WordFilter(std::move(words));
    }();
    return instance;
}

}  // namespace

const std::vector<std::string>& getData() { return filter().words(); }
std::optional<std::string> getWordByIndex(int position) { return filter().wordAt(position); }

std::optional<std::string> checkFilterByWordEx(std::string_view text) {
    if (!utf8::isValid(text)) return "(string error)";
    const auto hit = filter().find(utf8::visible(text));
    return hit ? std::optional(hit->word) : std::nullopt;
}

std::string replaceFilterByWordEx(std::string_view text) {
    return utf8::isValid(text) ? filter().masked(utf8::visible(text), kMask) : std::string(kMask);
}

}  // namespace vuro::FilterFontConf
