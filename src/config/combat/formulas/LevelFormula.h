#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace vuro {

struct AttributeBonus {
    int index = 0;  // of AbilityKeysConf
    double value = 0;
    bool operator==(const AttributeBonus&) const = default;
};

// A bonus to one attribute as a formula in `Level`. It is 0 without a level and below the first.
struct LevelFormula {
    std::string_view formula;
    int attribute = 0;
    int firstLevel = 1;

    AttributeBonus bonus(std::optional<int> level) const;
    std::string text(std::optional<int> level) const;  // empty for a formula that can't be read
    std::string describe(std::string_view display, std::optional<int> level) const;  // fills in "Formula"

private:
    std::optional<double> value(std::optional<int> level) const;
};

}  // namespace vuro
