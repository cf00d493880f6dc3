/*
 * Evaluates a formula for a level in value(), from which the number, the text and the filled-in
 * description are all derived.
 */
#include "config/combat/formulas/LevelFormula.h"

#include "base/Text.h"
#include "base/Value.h"
#include "core/func/Formula.h"

namespace vuro {

std::optional<double> LevelFormula::value(std::optional<int> level) const {
    if (formula.empty()) return std::nullopt;
    // A level below firstLevel skips the formula altogether, constant part included: "2*Level+100"
    // gives 0 at level 0, not 100.
    return level && *level >= firstLevel ? Func::doFormulaString(formula, "Level", *level) : 0;
}

AttributeBonus LevelFormula::bonus(std::optional<int> level) const {
    return formula.empty() ? AttributeBonus() : AttributeBonus{attribute, value(level).value_or(0)};
}

std::string LevelFormula::text(std::optional<int> level) const {
    const auto number = value(level);
    return number ? valueToString(*number) : "";
}

std::string LevelFormula::describe(std::string_view display, std::optional<int> level) const {
    return formula.empty() ? std::string(display) : replaceAll(display, "Formula", text(level));
}

}  // namespace vuro
