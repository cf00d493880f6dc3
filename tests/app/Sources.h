#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <vector>

#include "engine/io/Files.h"

namespace vuro {

// The text of every file below a folder of the project, by its path below that folder.
inline std::map<std::string, std::string> filesBelow(const std::string& folder) {
    std::map<std::string, std::string> texts;
    const std::filesystem::path root = VURO_SOURCE "/" + folder;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        if (entry.is_regular_file())
            texts[entry.path().lexically_relative(root)] = Files::read(entry.path().string()).value();
    }
    return texts;
}

inline const std::map<std::string, std::string>& sources() {
    static const auto texts = filesBelow("src");
    return texts;
}

// The quoted texts that stand at `at`, separated by commas. Leaves `at` behind them.
inline std::vector<std::string> quotedAt(const std::string& text, size_t& at) {
    std::vector<std::string> quoted;
    while ((at = text.find_first_not_of(", \n", at)) != text.npos && text[at] == '"') {
        const size_t end = text.find('"', at + 1);
        if (end == text.npos) break;
        quoted.push_back(text.substr(at + 1, end - at - 1));
        at = end + 1;
    }
    return quoted;
}

// For each place where `opening` stands: the quoted texts that follow it directly.
inline std::vector<std::vector<std::string>> quotedAfter(const std::string& text, std::string_view opening) {
    std::vector<std::vector<std::string>> places;
    for (size_t at = text.find(opening); at != text.npos; at = text.find(opening, at)) {
        std::vector<std::string> quoted = quotedAt(text, at += opening.size());
        const bool withinText = !quoted.empty() && quoted[0].starts_with(',');
        if (!quoted.empty() && !withinText) places.push_back(std::move(quoted));
    }
    return places;
}

}  // namespace vuro
