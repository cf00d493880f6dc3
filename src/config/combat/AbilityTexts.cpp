/*
 * Turns attribute values and tagged skill texts into what the player reads. The attribute
 * functions find a row by index or key and let it decide the scale, percent sign and rounding,
 * while both parse functions share one pass over the text and keep either its result or its last
 * number.
 */
#include "config/combat/AbilityTexts.h"

#include <cmath>

#include "base/Text.h"
#include "config/combat/AbilityConf.h"

namespace vuro::Func {
namespace {

AbilityText abilityText(const AbilityRow* row, double raw) {
    if (!row) return {"未定义属性", ""};
    return {std::string(row->name), numberText(raw / row->scale) + (row->unit == 0 ? "" : "%")};
}

struct Evaluated {
    std::string text;
    std::optional<double> lastValue;
};

Evaluated evaluate(std::string_view text, int level) {
    Evaluated result;
    for (const std::string& piece : split(text, "<fun>")) {
        std::vector<std::string> parts = split(piece, "</fun>");
        if (parts.size() > 1) {
            std::vector<std::string> numbers = split(parts[0], ",");
            // Guarantees that numbers[1] exists when a group holds a single number, and drops a
            // third one.
            numbers.resize(2);
            // At level 4, "70,5" gives 70 + 4 * 5 / 10 = 72.
            result.lastValue = valueToNumber(numbers[0]) + level * valueToNumber(numbers[1]) / 10;
            parts[0] = numberText(*result.lastValue);
        }
        for (const std::string& part : parts) result.text += part;
    }
    return result;
}

}  // namespace

std::optional<std::string> equipBonusText(int index, double tenths) {
    const AbilityRow* row = AbilityKeysConf::getTbDataByIndex(index);
    if (!row) return std::nullopt;
    // Percentages keep their tenths, so 55 reads "5.5%", while plain values round up, so 131
    // tenths become 14.
    return row->unit == 1 ? numberText(tenths / 10) + "%" : numberText(std::ceil(tenths / 10));
}

std::optional<std::string> parseEquipInfoByInt(int index, double tenths) {
    const AbilityRow* row = AbilityKeysConf::getTbDataByIndex(index);
    if (!row) return std::nullopt;
    return valueToString(row->name, row->add == 0 ? "" : "  +", equipBonusText(index, tenths));
}

AbilityText getAbilityByKey(std::string_view key, double raw) {
    return abilityText(AbilityKeysConf::getDataById(key), raw);
}

AbilityText getAbilityByIndex(int position, double raw) {
    // Position 0 or below takes the null branch and gets the placeholder name.
    return abilityText(position > 0 ? AbilityKeysConf::getTbDataByIndex(position - 1) : nullptr, raw);
}

double getFirstAttr(double base, int level, double factor, double addition) {
    return base / 10 + level * factor + addition;
}

std::string parseAddtionDesc(std::string_view text, int level) { return evaluate(text, level).text; }

std::optional<double> parseAddtionValue(std::string_view text, int level) { return evaluate(text, level).lastValue; }

}  // namespace vuro::Func
