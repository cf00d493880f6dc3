/*
 * Searches text for many words at once with an Aho–Corasick automaton. The constructor turns the
 * list into states, each standing for the beginning of a word, and follow() moves between them
 * byte by byte. find() and masked() both start at state 0 and read what each state recorded about
 * the words that end there.
 */
#include "config/words/WordFilter.h"

#include <algorithm>

#include "base/Text.h"
#include "base/Utf8.h"
#include "engine/io/Files.h"

namespace vuro {

namespace {

constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

// The lower of two positions, where 0 means none: 0 and 5 give 5, 3 and 0 give 3, 3 and 2 give 2.
int earlier(int position, int other) { return position == 0 || (other != 0 && other < position) ? other : position; }

}  // namespace

// All words grow together, a byte at a time, so that the shorter states that a new one falls back on are complete.
WordFilter::WordFilter(std::vector<std::string> words) : words_(std::move(words)) {
    std::vector<int> reached(words_.size());
    size_t greatest = 0;
    for (const std::string& word : words_) greatest = std::max(greatest, word.size());
    for (size_t depth = 0; depth < greatest; ++depth) {
        for (size_t index = 0; index < words_.size(); ++index) {
            const std::string& word = words_[index];
            if (depth >= word.size()) continue;
            int& state = reached[index];
            if (states_[state].bytes.find(word[depth]) == std::string::npos) {
                const int fallback = state == 0 ? 0 : follow(states_[state].fallback, word[depth]);
                states_[state].bytes += word[depth];
                states_[state].next.push_back(static_cast<int>(states_.size()));
                // The new state inherits the words that end in its fallback. With "he" and "she"
                // in the list, the state for "she" thus also knows "he".
                states_.push_back({fallback, states_[fallback].first, states_[fallback].longest});
            }
            state = follow(state, word[depth]);
            if (depth + 1 < word.size()) continue;
            states_[state].first = earlier(states_[state].first, static_cast<int>(index) + 1);
            // May overwrite the inherited length, because the whole word is longer than any word
            // that ends inside it.
            states_[state].longest = word.size();
        }
    }
}

std::vector<std::string> WordFilter::readFolder(std::string_view folder) {
    std::vector<std::string> words;
    for (const std::string& path : Files::list(folder)) {
        // A byte order mark left in place would become part of the file's first word. A file that
        // can't be read adds nothing.
        for (const std::string& line : split(replaceAll(Files::read(path).value_or(""), kByteOrderMark, ""), "\n")) {
            const std::string_view word = trim(line);
            if (!word.empty() && !word.starts_with("//") && utf8::isValid(word)) words.emplace_back(word);
        }
    }
    return words;
}

int WordFilter::follow(int state, char byte) const {
    for (;; state = states_[state].fallback) {
        if (const size_t at = states_[state].bytes.find(byte); at != std::string::npos) return states_[state].next[at];
        // State 0 is its own fallback, so without this exit the loop wouldn't end.
        if (state == 0) return 0;
    }
}

std::optional<WordFilter::Hit> WordFilter::find(std::string_view text) const {
    int state = 0, first = 0;
    for (const char byte : text) {
        state = follow(state, byte);
        // No early exit, as a word further on in the text may stand earlier in the list.
        first = earlier(first, states_[state].first);
    }
    return first == 0 ? std::nullopt : std::optional(Hit{words_[first - 1], first});
}

std::string WordFilter::masked(std::string_view text, std::string_view mask) const {
    struct Span {
        size_t from, to;
    };
    std::vector<Span> spans;
    int state = 0;
    for (size_t at = 0; at < text.size(); ++at) {
        state = follow(state, text[at]);
        if (states_[state].longest == 0) continue;
        // The longest word is enough, since shorter ones that end at the same byte lie within it.
        Span span{at + 1 - states_[state].longest, at + 1};
        // In "xabcx", "ab" covers [1, 3) and "bc" [2, 4), which merge into [1, 4) and get one
        // mask. Words that only touch stay apart.
        for (; !spans.empty() && spans.back().to > span.from; spans.pop_back())
            span.from = std::min(span.from, spans.back().from);
        spans.push_back(span);
    }

    std::string result;
    size_t copied = 0;
    for (const Span& span : spans) {
        result.append(text.substr(copied, span.from - copied)).append(mask);
        copied = span.to;
    }
    return result.append(text.substr(copied));
}

std::optional<std::string> WordFilter::wordAt(int position) const {
    return position >= 1 && position <= std::ssize(words_) ? std::optional(words_[position - 1]) : std::nullopt;
}

}  // namespace vuro
