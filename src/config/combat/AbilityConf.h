#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "base/Value.h"

// The vocabulary of attributes. Their values come from the server; the client names, scales and lists them.
namespace vuro {

struct AbilityRow {
    int index = 0;  // the attribute's number in records and other tables, from 0
    std::string_view key, name, desc;
    int abilityType = 1;              // 1 base, 2 derived, 3 rate
    int add = 1;                      // 1: a bonus is written "name  +value"
    int scale = 1;                    // stored value / scale = shown value
    int show = 1;                     // listed on property panels
    int unit = 0;                     // 1: per cent
    std::span<const double> jobRate;  // by job number - 1
};

namespace AbilityKeysConf {

std::span<const AbilityRow> getTbData();
const AbilityRow* getDataById(std::string_view key);
const AbilityRow* getTbDataByIndex(int index);

// The shown form of a stored value: a number, or a text with "%". Unchanged for an unknown attribute.
Value changeDataByKey(std::string_view key, const Value& value);
Value changeDataByIndex(int index, const Value& value);  // plain numbers are rounded down

double getJobRateByKey(std::string_view key, int job);
double getJobRateByIndex(int index, int job);

}  // namespace AbilityKeysConf

// What one point of each base attribute gives to a derived one.
struct AbilityChangeRow {
    int index = 0;
    std::string_view key, name, desc;
    double LI = 0, TI = 0, MIN = 0, NAI = 0, XIN = 0;
    int job = 0;  // job class; 0 for all
    std::span<const double> jobRate;
};

namespace AbilityChangeConf {

const AbilityChangeRow* getDataById(std::string_view key, int job);
const AbilityChangeRow* getTbDataByIndex(int index, int job);

}  // namespace AbilityChangeConf

struct AbilityFightRow {
    int index = 0;  // from 1
    std::string_view name, desc;
    int scale = 10, show = 0, unit = 1;
};

namespace AbilityFightKeys {

const AbilityFightRow* getDataById(int index);
Value changeDataByIndex(int index, const Value& value);

}  // namespace AbilityFightKeys

struct PetAttrTip {
    std::string_view key, title, info;
};

namespace PetAttrTipsConf {
std::optional<PetAttrTip> getTips(std::string_view key);
}

}  // namespace vuro
