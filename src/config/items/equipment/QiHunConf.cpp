/*
 * Works out the tables for equipment souls and star positions at compile time and looks rows up in
 * them. Soul attributes are searched by job, level and slot, so they are made in that order; soul
 * levels are reached directly by number. Star positions combine the names and attributes in kStars
 * with skills and costs derived from the position's place in the list.
 */
#include "config/items/equipment/QiHunConf.h"

#include <tuple>

#include "config/Table.h"
#include "config/items/equipment/EquipLines.h"

namespace vuro {
namespace {

constexpr int kSlots = 6, kLevelSteps = 16;

// A soul strengthens the first attribute of its slot's piece, by about as much as the best piece of its level gives.
constexpr QiHunAttrRow soul(int job, int step, int slot) {
    constexpr int kHelmet[kLevelSteps] = {36, 63, 90, 117, 144, 172, 199, 226, 253, 281, 308, 335, 362, 389, 416, 444};
    const auto [attribute, tenths] = EquipLines::mainAttributes({job, slot})[0];
    // Step 0 stands for level 1 and steps 1 to 15 for levels 10 to 150. The value set here is
    // replaced below for the helmet and the clothes.
    QiHunAttrRow row{job, std::max(1, 10 * step), slot, attribute, tenths.at(step) / 5};
    if (slot == g_EQUIP_CAP) row.ValueA = kHelmet[step];
    if (slot == g_EQUIP_CLOTH) {
        // Whole-number division drops the rest: step 3 gives 14475 / 100 = 144, with 12 as ValueB.
        row.ValueA = (5670 + 2935 * step) / 100;
        row.ArgB = 1;
        row.ValueB = 3 * (step + 1);
    }
    return row;
}

// The slot changes fastest, then the step, then the job: i = 100 is job 2, level 1, slot 4.
constexpr auto kSouls = Table::make<EquipLines::kJobClasses * kLevelSteps * kSlots>(
    [](int i) { return soul(i / kSlots / kLevelSteps + 1, i / kSlots % kLevelSteps, i % kSlots); });
constexpr auto kSoulKey = [](const QiHunAttrRow& row) { return std::tuple(row.Job, row.Level, row.Pos); };
static_assert(Table::isSorted(kSouls, kSoulKey));

constexpr auto kLevels = Table::make<100>([](int i) {
    // Item ids stop rising at level 9 while counts and money go on: level 12 takes 12 of item 634
    // and 2511 money.
    const int level = i + 1, grade = std::min(level, 9);
    return QiHunLevelRow{.Level = level,
                         .BaseItem = 625 + grade,
                         .BaseItemCount = level,
                         .Money = 2499 + level,
                         .Rating = 999 + level,
                         .FailAddRating = level - 1,
                         .RatingItem = 629 + grade,
                         .RatingItemValue = level - 1,
                         .ProtectItem = 627 + grade,
                         .ProtectItemCount = level - 1,
                         .fldExp = level,
                         .fldPlayerLevel = std::max(30, level)};
});

constexpr int kPlayerLevelByThreeSoulLevels[] = {1, 30, 40, 40, 50, 60, 70, 80, 90, 100};

using Position = QiHunXingWeiRow;
// The order must match attributeByJob in kStars, whose third figure is therefore for job 4.
constexpr int kJobs[Position::kJobs] = {2, 3, 4, 5, 7};

struct Star {
    std::string_view name;
    int attributeByJob[Position::kJobs];
};
constexpr Star kStars[] = {{"天枢星", {10, 9, 6, 12, 12}},   {"天璇星", {11, 6, 13, 10, 10}},
                           {"天玑星", {6, 13, 10, 6, 6}},    {"天权星", {12, 10, 12, 13, 9}},
                           {"玉衡星", {13, 12, 11, 11, 13}}, {"开阳星", {6, 6, 6, 6, 6}},
                           {"摇光星", {11, 9, 11, 13, 9}}};

constexpr XingWeiProperty property(int job, int attribute) {
    switch (attribute) {
        case 6: return {job, attribute, 9, 50};
        case 9:
        case 10: return {job, attribute, 1.8, 10};
        case 13: return {job, attribute, 1.2, 6};
        default: return {job, attribute, 1.5, 8};
    }
}

// Ids rise by 1000 for each place in kJobs, not by job number, and by 100 for each step. From
// 60003, job 5 at step 2 gets 60003 + 3000 + 100 = 63103.
constexpr Position::Skills skillsFrom(int first) {
    return Table::make<Position::kJobs * Position::kSkillSteps>([&](int i) {
        const int job = i / Position::kSkillSteps, step = i % Position::kSkillSteps;
        return XingWeiSkill{kJobs[job], step + 1, first + 1000 * job + 100 * step};
    });
}

// Each ten upgrades share a base cost, to which every further position adds three quarters: with
// both counted from 0, step 12 of position 2 costs 1600 * 10 / 4 = 4000. Stones are taken only at
// the last step of each ten: 1, 2, 4, 8 and 16.
constexpr Position position(int i) {
    constexpr int kLingQiByTenSteps[] = {800, 1600, 4800, 11200, 21600};
    return {
        .id = i + 1,
        .index = i + 1,
        .name = kStars[i].name,
        .qhLv = i == 0 ? 0 : 120 + 60 * i,
        .skillIndex1 = 2001 + 10 * i,
        .skillIndex2 = 2002 + 10 * i,
        .skillIndex3 = 2003 + 10 * i,
        .xingWeiShiId = 633 + i,
        .property =
            Table::make<Position::kJobs>([&](int job) { return property(kJobs[job], kStars[i].attributeByJob[job]); }),
        .skills1 = skillsFrom(60000 + 3 * i),
        .skills2 = skillsFrom(60001 + 3 * i),
        .skills3 = skillsFrom(60002 + 3 * i),
        .upgradeLingQi =
            Table::make<Position::kUpgrades>([&](int step) { return kLingQiByTenSteps[step / 10] * (4 + 3 * i) / 4; }),
        .upgradeXingWeiShi =
            Table::make<Position::kUpgrades>([](int step) { return step % 10 == 9 ? 1 << step / 10 : 0; })};
}

constexpr auto kPositions = Table::make<std::size(kStars)>(position);

}  // namespace

const QiHunAttrRow* QiHunAttrCfgConf::getInfo(int job, int level, int pos) {
    return Table::find(kSouls, std::tuple(job, level, pos), kSoulKey);
}

const QiHunLevelRow* QiHunCfgConf::getInfo(int level) { return Table::numbered(kLevels, level); }

int tblQiHunCfg::getPlayerLevelLimitByQiHunLevel(int level) {
    // Three soul levels share an entry: 4 to 6 read the second, 30. Levels below 1 are stopped
    // first because division rounds towards zero, so level 0 would otherwise read the first entry.
    const int* limit = level < 1 ? nullptr : Table::numbered(kPlayerLevelByThreeSoulLevels, (level - 1) / 3 + 1);
    return limit ? *limit : 0;
}

std::span<const QiHunXingWeiRow> QiHunXingWeiConf::getDataTb() { return kPositions; }
const QiHunXingWeiRow* QiHunXingWeiConf::getDataById(int id) { return Table::find(kPositions, id); }

}  // namespace vuro
