#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vuro {

// Finds the words of a list in a text, byte for byte and in one pass, however long the list is.
class WordFilter {
public:
    explicit WordFilter(std::vector<std::string> words);
    // The lines of all files in a resource folder, in the order of the files' names. Blank lines and those that begin
    // with "//" are none.
    static std::vector<std::string> readFolder(std::string_view folder);

    struct Hit {
        std::string word;
        int position;  // in the list, from 1
    };
    std::optional<Hit> find(std::string_view text) const;  // of several, the one that stands first in the list
    // Words that overlap share one mask.
    std::string masked(std::string_view text, std::string_view mask) const;

    const std::vector<std::string>& words() const { return words_; }
    std::optional<std::string> wordAt(int position) const;

private:
    // What has been read of a word. Of the words that end here, `first` is the lowest position; 0: there is none.
    struct State {
        int fallback = 0;
        int first = 0;
        size_t longest = 0;
        std::string bytes;      // with which a word goes on
        std::vector<int> next;  // for each of them
    };

    int follow(int state, char byte) const;

    std::vector<std::string> words_;
    std::vector<State> states_{1};
};

}  // namespace vuro
