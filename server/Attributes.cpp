/*
 * Works out the attributes of a role or creature from its level, its job and its bonuses.
 * attributesOf lets the server collect the bonuses and passes them to attributesAt, which adds the
 * growth by level and what the base attributes feed into the others. degree and record then read
 * the finished values, as one number or as a table for the client.
 */
#include "server/Attributes.h"

#include "config/combat/AbilityConf.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

using enum Attr;

struct Growth {
    Attr attr;
    int base, perLevel;
    int weight;  // in the fighting power
};

// At level 10, GJ is 36 + 4 * 10 = 76 before bonuses and adds 76 * 5 = 380 to the degree.
constexpr Growth kGrowth[] = {
    {LI, 9, 1, 0},  {TI, 9, 1, 0},  {MIN, 9, 1, 0}, {NAI, 9, 1, 0}, {XIN, 9, 1, 0}, {MHP, 180, 20, 1}, {MJN, 90, 10, 1},
    {GJ, 36, 4, 5}, {FS, 36, 4, 5}, {JS, 18, 2, 4}, {JR, 18, 2, 4}, {LQ, 18, 2, 4}, {MZ, 100, 0, 0},   {SB, 5, 0, 0},
};

// Sums the five base attributes by the rates of the row, multiplies by the rate of the job and
// drops the fraction. An attribute without a row gets nothing.
int64_t fedByBaseAttributes(int index, int job, const Attributes& points) {
    const AbilityChangeRow* row = AbilityChangeConf::getTbDataByIndex(index, job);
    if (!row) return 0;
    const auto share = [&](double rate, Attr base) { return rate * static_cast<double>(points[base]); };
    const double sum =
        share(row->LI, LI) + share(row->TI, TI) + share(row->MIN, MIN) + share(row->NAI, NAI) + share(row->XIN, XIN);
    return static_cast<int64_t>(sum * AbilityKeysConf::getJobRateByIndex(index, job));
}

}  // namespace

void Attributes::add(int index, int64_t amount) {
    if (index >= 0 && index < std::ssize(values)) values[index] += amount;
}

void Attributes::add(std::string_view key, int64_t amount) {
    if (const AbilityRow* row = AbilityKeysConf::getDataById(key)) add(row->index, amount);
}

int64_t Attributes::degree() const {
    int64_t sum = skillPower;
    // Attributes with weight 0 add nothing here, nor do HP and JN, which have no row in kGrowth.
    // From ZLV on, each thousandth counts as one point.
    for (const Growth& growth : kGrowth) sum += (*this)[growth.attr] * growth.weight;
    for (size_t rate = static_cast<size_t>(ZLV); rate < values.size(); ++rate) sum += values[rate];
    return sum;
}

Value Attributes::record() const {
    Value record = Value::table({{"degree", degree()}});
    for (const AbilityRow& row : AbilityKeysConf::getTbData()) {
        if (row.index < std::ssize(values)) record.set(row.key, values[row.index]);
    }
    return record;
}

Attributes attributesAt(int level, int job, const Attributes& bonuses) {
    Attributes all = bonuses;
    for (const Growth& growth : kGrowth) {
        // Only the bonuses feed other attributes. The base points that come with the level are
        // left out of that share.
        all[growth.attr] += growth.base + int64_t{growth.perLevel} * level +
                            fedByBaseAttributes(static_cast<int>(growth.attr), job, bonuses);
    }
    // Must follow the loop, since the maxima are complete only then. It replaces whatever the
    // bonuses held for HP and JN.
    all[HP] = all[MHP];
    all[JN] = all[MJN];
    return all;
}

Attributes attributesOf(const Server& server, const Role& role) {
    Attributes bonuses;
    server.addingBonuses(role, bonuses);
    return attributesAt(role.level, role.job, bonuses);
}

}  // namespace vuro::server
