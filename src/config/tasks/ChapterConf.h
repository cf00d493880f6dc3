#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "config/SmallList.h"
#include "config/Table.h"
#include "core/constants/Missions.h"

// The chapters of the campaign. Each has a normal and an elite side.
namespace vuro::ChapterConf {

inline constexpr int maxChap = 6;
inline constexpr int kAllStars = 3, kMostSweeps = 10;  // of a mission; at once

// A node's place on the chapter map, which is kMapWidth by kMapHeight.
struct Place {
    int x = 0, y = 0;
};
inline constexpr int kMapWidth = 960, kMapHeight = 540;

struct Row {
    int id = 0;
    std::string_view name;
    int level = 1;
    SmallList<int, 15> team;  // the normal missions, in the order of play
    SmallList<Place, 15> teampos;
    SmallList<int, 5> elite;
    SmallList<Place, 5> elitepos;
    SmallList<int, 2> hide;  // of the normal side, of the elite side
    SmallList<Place, 2> hidepos;
    int starTotal = 0, eliteStarTotal = 0;
    SmallList<int, 3> rewardCondition, rewardContent;  // stars needed, gold given
    SmallList<int, 3> eliteRewardCondition, eliteRewardContent;
};

// The road winds up the map in lines of five nodes.
constexpr Place placeOfNode(int position) {
    const int line = position / 5, step = line % 2 ? 4 - position % 5 : position % 5;
    return {100 + 160 * step, 80 + 160 * line + 30 * (step % 2)};
}

// Every third normal mission has an elite twin.
constexpr Row chapter(int id, std::string_view name, int first, int count, int firstElite, int firstHidden, int gold) {
    const int stars = count + 3;
    Row row{.id = id,
            .name = name,
            .hide = {firstHidden, firstHidden + 1},
            .hidepos = {{912, 330}, {912, 330}},
            .starTotal = stars,
            .eliteStarTotal = stars,
            .rewardCondition = {stars / 3, 2 * stars / 3, stars},
            .rewardContent = {gold, gold + 5, gold + 10},
            .eliteRewardCondition = {stars / 3, 2 * stars / 3, stars},
            .eliteRewardContent = {gold + 5, gold + 10, gold + 15}};
    for (int i = 0; i < count; ++i) {
        row.team.push_back(first + i);
        row.teampos.push_back(placeOfNode(i));
        if (i % 3 != 2) continue;
        row.elite.push_back(firstElite + i / 3);
        row.elitepos.push_back(placeOfNode(i));
    }
    return row;
}

inline constexpr Row data[maxChap] = {
    chapter(1, "英灵问世", 100004, 9, 100017, 100021, 5),     chapter(2, "误入桃花村", 100023, 15, 100038, 100043, 10),
    chapter(3, "大闯梁山泊", 100045, 15, 100060, 100065, 10), chapter(4, "智取生辰纲", 100067, 15, 100082, 100087, 10),
    chapter(5, "勇上景阳冈", 100089, 15, 100104, 100109, 10), chapter(6, "夜斗十字坡", 100111, 15, 100126, 100131, 10),
};
static_assert(Table::isNumbered(data));

constexpr const Row* getDataById(int chapter) { return Table::numbered(data, chapter); }

// The id of a side's mission, counted from 1; without a number, of its hidden mission.
constexpr std::optional<int> getIndexByChapAndNum(int chapter, std::optional<int> number, int side) {
    const Row* row = getDataById(chapter);
    if (!row) return std::nullopt;
    const bool normal = side == g_MISSION_INDEX_NORMAL;
    int id = 0;
    if (number) {
        id = normal ? row->team.entry(*number) : row->elite.entry(*number);
    } else if (normal || side == g_MISSION_INDEX_ELITE) {
        id = row->hide.entry(normal ? 1 : 2);
    }
    return id ? std::optional(id) : std::nullopt;
}

constexpr std::span<const int> missionsOf(const Row& chapter, int side) {
    return side == g_MISSION_INDEX_ELITE ? std::span<const int>(chapter.elite) : chapter.team;
}

// Whether the way to a mission is free. Each follows the one before it, an elite one its normal twin as well, and a
// hidden one all the stars of its side.
constexpr bool isReached(int mission, auto starsOf) {
    for (const int side : {g_MISSION_INDEX_NORMAL, g_MISSION_INDEX_ELITE}) {
        bool follows = true;
        for (const Row& chapter : data) {
            bool perfect = true;
            for (int position = 1; const int id : missionsOf(chapter, side)) {
                const bool twinWon = side == g_MISSION_INDEX_NORMAL || starsOf(chapter.team.entry(3 * position++)) > 0;
                if (id == mission) return starsOf(id) > 0 || (follows && twinWon);
                follows = starsOf(id) > 0;
                perfect &= starsOf(id) == 3;
            }
            if (mission == chapter.hide.entry(side)) return perfect;
        }
    }
    return false;
}

// In gold, for a mission's tries of a whole day.
constexpr int priceOfMoreTimes(int boughtToday) { return 20 * (std::min(boughtToday, 9) + 1); }

}  // namespace vuro::ChapterConf
