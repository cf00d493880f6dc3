/*
 * Looks up score enhancements by general and talents by skill and job together.
 */
#include "config/combat/generals/SsConf.h"

#include "config/Table.h"

namespace vuro {
namespace {

// Generals may share a set: 20012 has that of 20002, and 20013 that of 20008.
constexpr SsScoreEnhanceRow kEnhancements[] = {
    {20000, "1030001", "1030002", "1030003"}, {20001, "1030007", "1030008", "1030009"},
    {20002, "1030013", "1030014", "1030015"}, {20003, "1030019", "1030020", "1030021"},
    {20004, "1030025", "1030026", "1030027"}, {20005, "1030031", "1030032", "1030033"},
    {20006, "1030004", "1030005", "1030006"}, {20007, "1030010", "1030011", "1030012"},
    {20008, "1030016", "1030017", "1030018"}, {20009, "1030022", "1030023", "1030024"},
    {20010, "1030028", "1030029", "1030030"}, {20011, "1030034", "1030035", "1030036"},
    {20012, "1030013", "1030014", "1030015"}, {20013, "1030016", "1030017", "1030018"},
};
static_assert(Table::isSorted(kEnhancements));

// The first 21 rows give each of seven jobs three skills, the next six belong to job 0, and the
// last 21 again give three per job. For i = 9 the skill is 90303+2*1000+1 = 92304, for job 3.
constexpr auto kTalents = Table::make<48>([](int i) -> SsTalentSkillRow {
    if (i < 21) return {i + 1, 90303 + i % 7 * 1000 + i / 7, i % 7 + 1, 1};
    if (i < 27) return {i + 1, 90306 + i - 21, 0, i < 24 ? 2 : 3};
    const int n = i - 27;
    return {i + 1, 90315 + n % 7 * 3 + n / 7, n % 7 + 1, 4};
});

}  // namespace

const SsScoreEnhanceRow* SsScoreEnhanceConf::getInfo(int general) { return Table::find(kEnhancements, general); }

const SsTalentSkillRow* SsTalentSkillConf::getInfo(int skillId, int job) {
    // The rows aren't in order of skill id, hence the linear search.
    const auto row =
        std::ranges::find_if(kTalents, [&](const auto& row) { return row.id == skillId && row.job == job; });
    return row == kTalents.end() ? nullptr : &*row;
}

}  // namespace vuro
