#pragma once

#include <initializer_list>
#include <optional>
#include <string_view>

namespace vuro::Func {

// Computes a design table's formula: decimal numbers, names, + - * / and parentheses. `names` are separated by commas
// and take `values` in order. Nothing when the text is no such formula, names something else, or divides by 0.
std::optional<double> doFormulaString(std::string_view formula, std::string_view names = {},
                                      std::initializer_list<double> values = {});

inline std::optional<double> doFormulaString(std::string_view formula, std::string_view name, double value) {
    return doFormulaString(formula, name, {value});
}

}  // namespace vuro::Func
