#pragma once

#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "art/Palette.h"
#include "base/Value.h"

namespace vuro::art {

// What is wrong with a recipe. The tool adds the file and the path when it reports it.
using RecipeError = std::runtime_error;

// One recipe on its way to becoming files. Jobs run side by side, each on one thread.
class Job {
public:
    Job(std::string path, Value recipe, const Palette& palette, std::string resFolder, std::string outFolder);

    const std::string& path() const { return path_; }  // the recipe's key: "skin/window.png"
    const Value& recipe() const { return recipe_; }    // templates, series and formulas already worked out
    const Palette& palette() const { return palette_; }
    std::string pathWithExtension(std::string_view extension) const;  // ".png"

    // Both take resource paths. A job may write any number of files; it runs again when a file it has read changes.
    void write(const std::string& path, std::string_view bytes);
    std::string read(const std::string& path);

    const std::vector<std::string>& written() const { return written_; }
    const std::map<std::string, uint64_t>& inputs() const { return inputs_; }

private:
    std::string path_;
    Value recipe_;
    const Palette& palette_;
    std::string resFolder_, outFolder_;
    std::vector<std::string> written_;
    std::map<std::string, uint64_t> inputs_;  // path → fingerprint
};

uint64_t fingerprint(std::string_view bytes);
std::string readFile(const std::string& place);  // empty when it can't be read
void writeFile(const std::string& place, std::string_view bytes);
std::vector<std::string> filesBelow(const std::string& folder);  // relative to it, sorted
std::string fileName(std::string_view path);

}  // namespace vuro::art
