/*
 * Works out a formula by recursive descent, straight from the text and without building a tree.
 * Each strength of binding has a method that calls the next tighter one, from comparison through
 * sum, product and power to atom; brackets and arguments start again at comparison. They share the
 * position `at_`, which only moves forward. Variables are asked of the caller as they are met, and
 * faulty text ends in a RecipeError.
 */
#include "art/Formula.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <charconv>
#include <cmath>
#include <numbers>

#include "art/Job.h"
#include "art/Noise.h"

namespace vuro::art {
namespace {

using Arguments = std::array<double, 3>;
constexpr double kDegree = std::numbers::pi / 180;

struct Function {
    std::string_view name;
    double (*apply)(Arguments);
};
// Angles are in degrees. mix(10, 20, 0.25) is 12.5, and ramp(3, 2, 6) is (3 - 2) / (6 - 2) = 0.25,
// held within 0..1.
constexpr Function kFunctions[] = {
    {"sin", [](Arguments a) { return std::sin(a[0] * kDegree); }},
    {"cos", [](Arguments a) { return std::cos(a[0] * kDegree); }},
    {"abs", [](Arguments a) { return std::abs(a[0]); }},
    {"floor", [](Arguments a) { return std::floor(a[0]); }},
    {"min", [](Arguments a) { return std::min(a[0], a[1]); }},
    {"max", [](Arguments a) { return std::max(a[0], a[1]); }},
    {"mix", [](Arguments a) { return std::lerp(a[0], a[1], a[2]); }},
    {"ramp", [](Arguments a) { return std::clamp((a[0] - a[1]) / (a[2] - a[1]), 0., 1.); }},
    {"rand", [](Arguments a) { return double(randomAt(int(a[0]), int(a[1]), int(a[2]))); }},
};

// Keeps only a view of the text and a reference to the callback, so it must not outlive the call
// that made it.
class Parser {
public:
    Parser(std::string_view text, const std::function<double(std::string_view)>& variable)
        : text_(text), variable_(variable) {}

    double whole() {
        const double result = comparison();
        // Text left over is an error, and so is a result such as that of "1/0", which no earlier
        // step stops.
        if (peek() != 0 || !std::isfinite(result)) fail();
        return result;
    }

private:
    [[noreturn]] void fail() const { throw RecipeError("can't work out \"" + std::string(text_) + "\""); }

    char peek() {
        while (at_ < text_.size() && text_[at_] == ' ') ++at_;
        return at_ < text_.size() ? text_[at_] : 0;
    }
    // Moves on only if the sign is there. The raised position is never 0, so the second half is
    // always true.
    bool take(char sign) { return peek() == sign && ++at_; }

    // Gives 1 or 0 when there is a sign. It takes just one, so "1 < 2 < 3" fails in `whole`.
    double comparison() {
        const double left = sum();
        if (take('<')) return left < sum();
        if (take('>')) return left > sum();
        return left;
    }
    double sum() {
        for (double result = product();;) {
            if (take('+')) {
                result += product();
            } else if (take('-')) {
                result -= product();
            } else {
                return result;
            }
        }
    }
    double product() {
        for (double result = power();;) {
            if (take('*')) {
                result *= power();
            } else if (take('/')) {
                result /= power();
            } else if (take('%')) {
                const double period = power();
                // The result takes the sign of the period: -1 % 4 is -1 + 4 = 3, which lets angles
                // and times wrap evenly below zero.
                result -= period * std::floor(result / period);
            } else {
                return result;
            }
        }
    }
    // Binds to the right and tighter than the minus before it: 2^3^2 is 2^9 = 512 and -2^2 is -4.
    // The exponent may have its own minus.
    double power() {
        if (take('-')) return -power();
        const double base = atom();
        return take('^') ? std::pow(base, power()) : base;
    }
    double atom() {
        if (take('(')) {
            const double inner = comparison();
            if (!take(')')) fail();
            return inner;
        }
        if (std::isalpha(uint8_t(peek()))) return named();
        double number = 0;
        const auto [end, error] = std::from_chars(text_.begin() + at_, text_.end(), number);
        if (error != std::errc()) fail();
        at_ = end - text_.begin();
        return number;
    }
    double named() {
        const size_t start = at_;
        while (at_ < text_.size() && (std::isalnum(uint8_t(text_[at_])) || text_[at_] == '_')) ++at_;
        const std::string_view name = text_.substr(start, at_ - start);
        if (!take('(')) return variable_(name);
        Arguments arguments{};
        // Arguments left out stay 0. After a third one a further comma is taken, but the closing
        // bracket is then missing and the formula fails.
        for (double& argument : arguments) {
            argument = comparison();
            if (!take(',')) break;
        }
        const auto* function = std::ranges::find(kFunctions, name, &Function::name);
        if (!take(')') || function == std::end(kFunctions)) fail();
        return function->apply(arguments);
    }

    std::string_view text_;
    const std::function<double(std::string_view)>& variable_;
    size_t at_ = 0;
};

}  // namespace

double evaluate(std::string_view formula, const std::function<double(std::string_view)>& variable) {
    return Parser(formula, variable).whole();
}

}  // namespace vuro::art
