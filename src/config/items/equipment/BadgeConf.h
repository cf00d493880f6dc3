#pragma once

#include <map>
#include <span>
#include <string_view>

#include "config/Table.h"
#include "config/items/EquipConf.h"
#include "core/constants/Objects.h"

namespace vuro {

// A wearer has five badges, one for each quality; his star equipment may rise one quality above his badge.
struct BadgeRow {
    int badgeId = 0;
    int petId = 0;  // the wearer; a role's is its body id
    int quality = 0;
    int nextBadgeId = 0;  // 0 after the last
    std::string_view name, desc;
    int icon = 0;
    SmallList<EquipProperty, 4> propertys;  // all that it gives, not what it adds to the one before
    MaterialNeed needCount;
};

namespace BadgeConf {

struct Grade {
    std::string_view name, desc;
    int stones;
    SmallList<EquipProperty, 4> propertys;
};

inline constexpr Grade kGrades[] = {
    {"贪狼徽章", "全身白装后可激活", 1, {{5, 500}}},
    {"伏虎徽章", "全身绿装后可激活", 20, {{5, 500}, {0, 300}}},
    {"降龙徽章", "全身蓝装后可激活", 80, {{5, 500}, {0, 300}, {20, 50}}},
    {"地煞徽章", "全身紫装后可激活", 160, {{5, 500}, {0, 300}, {20, 50}, {4, 40000}}},
    {"天罡徽章", "全身橙装后可激活", 300, {{5, 6500}, {0, 300}, {20, 50}, {4, 40000}}},
};
inline constexpr int kQualities = std::size(kGrades), kFirstIcon = 210000, kBadgeStone = 1526;

inline constexpr auto kRows = Table::make<g_ROLE_JOB_MAX * kQualities>([](int i) {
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

constexpr std::span<const BadgeRow> data() { return kRows; }

constexpr const BadgeRow* getBadgeInfo(int badgeId) { return Table::numbered(kRows, badgeId); }

constexpr const BadgeRow* getBadgeInfoByIdQuality(int petId, int quality) {
    return Table::find(Table::findAll(kRows, petId, &BadgeRow::petId), quality, &BadgeRow::quality);
}

// By property key.
inline std::map<int, int> getBadgePropertys(int badgeId) {
    std::map<int, int> values;
    if (const BadgeRow* row = getBadgeInfo(badgeId)) {
        for (const auto& [key, value] : row->propertys) values[key] = value;
    }
    return values;
}

}  // namespace BadgeConf

}  // namespace vuro
