#pragma once

#include <map>
#include <string>
#include <vector>

#include "art/Palette.h"
#include "base/Value.h"

namespace vuro::art {

struct Recipe {
    std::string file;  // where it is written down
    std::string path;  // what it makes
    Value body;        // as written
    Value variables;   // this member's values, if it is one of a series
};

// All recipe files of a folder: their palette, templates and recipes.
class Cookbook {
public:
    explicit Cookbook(const std::string& folder);

    const Palette& palette() const { return palette_; }
    const std::vector<Recipe>& recipes() const { return recipes_; }

    // Plain data: without `use`, `for`, `let`, `if`, variables and formulas.
    Value expanded(const Recipe& recipe) const;
    // Everything that `expanded` depends on, much quicker to get than its result.
    std::string ingredients(const Recipe& recipe) const;

private:
    void readFile(const std::string& file, const std::string& text);
    void addRecipes(const std::string& file, const std::string& pattern, Value body);
    void collectTemplates(const Value& value, std::map<std::string, const Value*>& used) const;

    Palette palette_;
    std::map<std::string, Value> templates_;
    std::vector<Recipe> recipes_;
    std::map<std::string, std::string> fileOfPath_;
};

}  // namespace vuro::art
