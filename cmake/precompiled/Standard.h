// What nearly every file reads, compiled once.
#pragma once

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

// Never called. It makes the compiler instantiate here what it would otherwise instantiate in every file.
inline void precompileCommonTemplates(std::string text, std::string_view view) {
    // Strings, literals, views and single characters each select another overload, so each
    // operation is written once for each kind of operand. A string that was moved from gets a new
    // value before it is read again.
    std::string other(view), plain("text"), moved(std::move(other));
    other = text, other = "text", other = view, other = std::move(plain);
    other += text, other += "text", other += view, other += 'c';
    other = text + other + "text" + ("text" + text) + std::to_string(1) + text.substr(1);
    // Nothing reads the result, and the attribute keeps the compiler from warning about it.
    [[maybe_unused]] const bool same =
        text == other || text == "text" || view == "text" || view == text || text < other;
    // Copying the vector and both forms of push_back, by copy and by move, are separate
    // instantiations.
    std::vector<std::string> texts{text}, moreTexts(texts);
    texts.push_back(text), texts.push_back(std::move(moved));
    std::vector<int> numbers{1}, moreNumbers(numbers);
    numbers.push_back(1);
    std::vector<int64_t> ids{1}, moreIds(ids);
    ids.push_back(1);
    std::optional<std::string> maybeText(text), otherText(maybeText);
    std::optional<int> maybeNumber(1);
    std::optional<int64_t> maybeId(int64_t{1});
    other = maybeText.value_or(""), ids[0] = maybeId.value_or(0) + maybeNumber.value_or(0);
    // Both are empty, and running the call would throw std::bad_function_call. Here it only has to
    // compile.
    std::function<void()> call, copy(call);
    call = copy, call();
}
