#pragma once

#include <functional>
#include <string_view>

namespace vuro::art {

// Works out "40 + 12 * sin(t * 360)": + - * / % ^ < >, brackets, variables and the functions of res/art/README.md.
double evaluate(std::string_view formula, const std::function<double(std::string_view name)>& variable);

}  // namespace vuro::art
