#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>

// Attribute values and skill descriptions as the player reads them.
namespace vuro::Func {

// "攻击力  +13" for the attribute of this index (from 0) and a bonus in tenths.
std::optional<std::string> parseEquipInfoByInt(int index, double tenths);
std::optional<std::string> equipBonusText(int index, double tenths);  // only the "13" or "5.5%"

struct AbilityText {
    std::string name, value;
    bool operator==(const AbilityText&) const = default;
};
AbilityText getAbilityByKey(std::string_view key, double raw);
AbilityText getAbilityByIndex(int position, double raw);  // position = index + 1

double getFirstAttr(double base, int level, double factor, double addition);

// What `next` has more than `current`.
template <class Key, class Number>
std::map<Key, Number> getNextAddPropertysArr(const std::map<Key, Number>& current, const std::map<Key, Number>& next) {
    std::map<Key, Number> gains;
    for (const auto& [key, value] : next) {
        const auto old = current.find(key);
        if (old == current.end()) {
            gains[key] = value;
        } else if (value > old->second) {
            gains[key] = value - old->second;
        }
    }
    return gains;
}

// "<fun>base,perLevel</fun>" stands for base + level * perLevel / 10.
std::string parseAddtionDesc(std::string_view text, int level);
std::optional<double> parseAddtionValue(std::string_view text, int level);  // of the last group

}  // namespace vuro::Func
