/*
 * Turns the command line into one build and, on request, a contact sheet and a list of missing
 * resources. Both extras get the build's output folder, so they run after it. The exit code is 0
 * for a complete build, 1 for an incomplete one or an exception, and 2 for arguments that can't be
 * read.
 */
#include <cstdio>
#include <exception>
#include <string>
#include <vector>

#include "art/Build.h"
#include "art/Review.h"

namespace {

constexpr char kUsage[] = R"(Makes the game's pictures, sounds and figures from the recipes in res/art.
  --missing                 then list the resources that src and res/layouts name and that nothing provides
  --sheet FILE.png WORD...  then draw a contact sheet of the pictures whose paths contain one of the words
  --times                   say how long each recipe took
  --source DIR              the folder that holds res and src
  --out DIR                 where the files go
)";

struct Options {
    std::string source = VURO_SOURCE, out = VURO_BUILT_RES, sheet;
    std::vector<std::string> words;
    bool missing = false, times = false;
};

bool readOptions(const std::vector<std::string>& arguments, Options& options) {
    for (size_t at = 0; at < arguments.size(); ++at) {
        const std::string& word = arguments[at];
        std::string* setting = word == "--source"  ? &options.source
                               : word == "--out"   ? &options.out
                               : word == "--sheet" ? &options.sheet
                                                   : nullptr;
        // An option that stands last, without its value, matches none of the branches below
        // either, so the reading fails.
        if (setting && at + 1 < arguments.size()) {
            *setting = arguments[++at];
        } else if (word == "--missing") {
            options.missing = true;
        } else if (word == "--times") {
            options.times = true;
        } else if (!options.sheet.empty() && !word.starts_with("--")) {
            // Plain words count only once --sheet has its file: "--sheet a.png tree" works, "tree
            // --sheet a.png" fails.
            options.words.push_back(word);
        } else {
            return false;
        }
    }
    return true;
}

}  // namespace

int main(int count, char** arguments) try {
    using namespace vuro::art;
    Options options;
    if (!readOptions({arguments + 1, arguments + count}, options)) {
        std::fputs(kUsage, stderr);
        return 2;
    }
    const bool isComplete = build(options.source + "/res", options.out, options.times);
    if (!options.sheet.empty()) writeContactSheet(options.out, options.words, options.sheet);
    if (options.missing) {
        for (const std::string& line : missingResources(options.source, options.out)) std::puts(line.c_str());
    }
    // Missing resources are only listed. They don't change the exit code.
    return isComplete ? 0 : 1;
} catch (const std::exception& error) {
    std::fprintf(stderr, "art: %s\n", error.what());
    return 1;
}
