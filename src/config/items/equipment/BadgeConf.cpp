/*
 * Builds the badge rows of all wearers from five grades at compile time and looks them up by badge
 * id or by wearer and quality. Rows lie wearer by wearer in rising quality, and ids count from 1
 * without gaps; a change of that order would upset the lookups.
 */
#include "config/items/equipment/BadgeConf.h"

#include "config/Table.h"
#include "core/constants/Objects.h"

namespace vuro {
namespace {

struct Grade {
    std::string_view name, desc;
    int stones;
    SmallList<EquipProperty, 4> propertys;
};

constexpr Grade kGrades[] = {
    {"贪狼徽章", "全身白装后可激活", 1, {{5, 500}}},
    {"伏虎徽章", "全身绿装后可激活", 20, {{5, 500}, {0, 300}}},
    {"降龙徽章", "全身蓝装后可激活", 80, {{5, 500}, {0, 300}, {20, 50}}},
    {"地煞徽章", "全身紫装后可激活", 160, {{5, 500}, {0, 300}, {20, 50}, {4, 40000}}},
    {"天罡徽章", "全身橙装后可激活", 300, {{5, 6500}, {0, 300}, {20, 50}, {4, 40000}}},
};
constexpr int kQualities = std::size(kGrades), kFirstIcon = 210000, kBadgeStone = 1526;

// Badge 7 comes from i = 6: wearer 2, quality 1, next badge 8. Badge 10 is that wearer's last, so
// its next badge is 0 and not the first of wearer 3.
constexpr auto kRows = Table::make<g_ROLE_JOB_MAX * kQualities>([](int i) {
    const int id = i + 1, quality = i % kQualities;
    const Grade& grade = kGrades[quality];
    return BadgeRow{.badgeId = id,
                    .petId = i / kQualities + 1,
                    .quality = quality,
                    .nextBadgeId = quality + 1 < kQualities ? id + 1 : 0,
                    .name = grade.name,
                    .desc = grade.desc,
                    .icon = kFirstIcon + quality,
                    .propertys = grade.propertys,
                    .needCount = {kBadgeStone, grade.stones}};
});

}  // namespace

std::span<const BadgeRow> BadgeConf::data() { return kRows; }

const BadgeRow* BadgeConf::getBadgeInfo(int badgeId) { return Table::numbered(kRows, badgeId); }

// Narrows the table to the wearer's five rows first, because a quality alone occurs once for each
// wearer.
const BadgeRow* BadgeConf::getBadgeInfoByIdQuality(int petId, int quality) {
    return Table::find(Table::findAll(kRows, petId, &BadgeRow::petId), quality, &BadgeRow::quality);
}

// An id without a badge gives an empty map, so the caller needs no null check.
std::map<int, int> BadgeConf::getBadgePropertys(int badgeId) {
    std::map<int, int> values;
    if (const BadgeRow* row = getBadgeInfo(badgeId)) {
        for (const auto& [key, value] : row->propertys) values[key] = value;
    }
    return values;
}

}  // namespace vuro
