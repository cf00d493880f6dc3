#include "server/features/contests/CampScores.h"

#include <algorithm>

#include "base/Random.h"
#include "server/features/contests/Rivals.h"

namespace vuro::server::campwar {

namespace {

constexpr int kWinPoints = 60, kLossPoints = 15, kStreakPoints = 5, kLongestPaidStreak = 10;

}  // namespace

int Tally::count(bool won, int streakOfFoe) {
    const int points =
        won ? kWinPoints + kStreakPoints * std::min(streak + streakOfFoe, kLongestPaidStreak) : kLossPoints;
    score += points;
    wins += won;
    streak = won ? streak + 1 : 0;
    ++battles;
    return points;
}

std::vector<Tally> Scores::makeRivals() {
    std::vector<Tally> all;
    for (int number = 0; number < 2 * kRivalsACamp; ++number) all.push_back({Rival{number}.name(), 1 + number % 2});
    return all;
}

void Scores::letRivalsFight() {
    for (size_t i = 0; i + 1 < rivals.size(); i += 2) {
        const auto winner = size_t(Random::between(0, 1));
        Tally& loser = rivals[i + 1 - winner];
        rivals[i + winner].count(true, loser.streak);
        loser.count(false);
    }
}

std::vector<Tally> Scores::rankingOf(int camp) const {
    std::vector<Tally> ranking;
    for (const auto& [charid, tally] : players) ranking.push_back(tally);
    ranking.insert(ranking.end(), rivals.begin(), rivals.end());
    std::erase_if(ranking, [camp](const Tally& tally) { return tally.camp != camp; });
    std::ranges::stable_sort(ranking, std::greater(), &Tally::score);
    return ranking;
}

int Scores::rankOf(int64_t charid) const {
    if (!players.contains(charid) || players.at(charid).battles == 0) return 0;
    const auto ranking = rankingOf(players.at(charid).camp);
    return 1 + int(std::ranges::find(ranking, charid, &Tally::charid) - ranking.begin());
}

int Scores::totalOf(int camp) const {
    int total = 0;
    for (const Tally& tally : rankingOf(camp)) total += tally.score;
    return total;
}

int Scores::leader() const { return totalOf(1) == totalOf(2) ? 0 : totalOf(1) > totalOf(2) ? 1 : 2; }

Value Scores::record() const {
    Value all = Value::table(
        {{"key", Value::table({{"rank", 0}, {"name", 1}, {"score", 2}, {"wincnt", 3}, {"ftcnt", 4}, {"charid", 5}})}});
    for (const int camp : {1, 2}) {
        const auto ranking = rankingOf(camp);
        Value rows = Value::list();
        for (const Tally& one : ranking) {
            if (one.battles > 0)
                rows.append(Value::list({rows.length() + 1, one.name, one.score, one.wins, one.battles, one.charid}));
        }
        all.set(valueToString("sc", camp), totalOf(camp));
        all.set(valueToString("lmp", camp), rows.length());
        all.set(valueToString("mp", camp), ranking.size());
        all.set(valueToString("rank", camp), rows);
    }
    return all;
}

}  // namespace vuro::server::campwar
