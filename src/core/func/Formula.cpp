/*
 * Evaluates a formula by recursive descent while it reads: a sum consists of products, a product
 * of factors, and a factor may hold a sum in parentheses. All levels consume the same `rest_`. A
 * failure doesn't stop the reading but travels as NaN up to evaluate(), which turns it into an
 * empty result.
 */
#include "core/func/Formula.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <limits>
#include <span>

#include "base/Text.h"

namespace vuro::Func {
namespace {

// Bounds the recursion, so that a long run of "(" or "-" can't exhaust the stack.
constexpr int kDeepest = 64;

// Whatever goes wrong yields this, and arithmetic carries it to the result.
constexpr double kFailed = std::numeric_limits<double>::quiet_NaN();

class Formula {
public:
    Formula(std::string_view text, std::string_view names, std::span<const double> values)
        : rest_(text), names_(split(names, ",")), values_(values) {}

    std::optional<double> evaluate() {
        const double result = sum(0);
        // Text left over is an error, as in "2 3". The finite check also catches an overflow to
        // infinity.
        if (!trim(rest_).empty() || !std::isfinite(result)) return std::nullopt;
        return result;
    }

private:
    bool take(char sign) {
        // Trims even when the sign doesn't match; factor() relies on this when it looks at the
        // first byte.
        rest_ = trim(rest_);
        if (!rest_.starts_with(sign)) return false;
        rest_.remove_prefix(1);
        return true;
    }

    double sum(int depth) {
        // The loop groups from the left: 10-4-3 is 6-3, which gives 3.
        for (double result = product(depth);;) {
            if (take('+')) {
                result += product(depth);
            } else if (take('-')) {
                result -= product(depth);
            } else {
                return result;
            }
        }
    }

    double product(int depth) {
        for (double result = factor(depth);;) {
            if (take('*')) {
                result *= factor(depth);
            } else if (take('/')) {
                const double divisor = factor(depth);
                // An infinity wouldn't do, because 1/(1/0) would come back as a valid 0.
                result = divisor == 0 ? kFailed : result / divisor;
            } else {
                return result;
            }
        }
    }

    double factor(int depth) {
        if (depth > kDeepest) return kFailed;
        // Binds tighter than the operators, so "2--3" gives 5.
        if (take('-')) return -factor(depth + 1);
        if (take('(')) {
            const double inner = sum(depth + 1);
            return take(')') ? inner : kFailed;
        }
        if (rest_.empty()) return kFailed;
        return rest_[0] == '.' || std::isdigit(static_cast<unsigned char>(rest_[0])) ? number() : parameter();
    }

    double number() {
        // from_chars leaves the value untouched when it fails, so NaN remains.
        double value = kFailed;
        const char* end = std::from_chars(rest_.data(), rest_.data() + rest_.size(), value).ptr;
        rest_.remove_prefix(static_cast<size_t>(end - rest_.data()));
        return value;
    }

    double parameter() {
        const auto isNamePart = [](unsigned char byte) { return std::isalnum(byte) || byte == '_'; };
        // Takes the whole word, so "ab" doesn't match a parameter "a". An unknown sign gives an
        // empty name and fails.
        const std::string_view name(rest_.begin(), std::ranges::find_if_not(rest_, isNamePart));
        rest_.remove_prefix(name.size());
        for (size_t i = 0; !name.empty() && i < std::min(names_.size(), values_.size()); ++i) {
            if (trim(names_[i]) == name) return values_[i];
        }
        return kFailed;
    }

    std::string_view rest_;
    std::vector<std::string> names_;
    // Only a view of the caller's values, so a Formula must not outlive the call that made it.
    std::span<const double> values_;
};

}  // namespace

std::optional<double> doFormulaString(std::string_view formula, std::string_view names,
                                      std::initializer_list<double> values) {
    return Formula(formula, names, {values.begin(), values.size()}).evaluate();
}

}  // namespace vuro::Func
