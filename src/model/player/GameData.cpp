/*
 * Keeps the world level and its table of bonus rows as last told by the server, and finds the
 * bonus for the player's own level. Each message replaces the former state completely before the
 * signal goes out, so listeners can read the new values at once.
 */
#include "model/player/GameData.h"

#include "model/player/OwnPlayer.h"

namespace vuro::GameData {
namespace {

constexpr double kNoBonus = 100;
constexpr int kLeadColumn = 1, kGatedColumn = 2, kLeastStartColumn = 4;

struct WorldData {
    int level = 0, maxadd = 0, maxlevel = 0;
    std::optional<double> starttime;
    std::vector<BonusRow> data;
} mWorldData;

// Columns count from 1. A column beyond the row and a cell that wasn't a number both come back
// empty.
std::optional<double> cell(const BonusRow& row, int column) {
    return column >= 1 && column <= std::ssize(row) ? row[column - 1] : std::nullopt;
}

bool isTooEarlyFor(const BonusRow& row) {
    const auto least = cell(row, kLeastStartColumn);
    // Without a least start in the row or a start time from the server, the row isn't held back.
    return least && mWorldData.starttime && *mWorldData.starttime < *least;
}

}  // namespace

void SetWorldDataInfo(const Value& record) {
    mWorldData = {.level = record["2"].toInt(),
                  .maxadd = record["11"].toInt(),
                  .maxlevel = record["12"].toInt(),
                  .starttime = record["3"].maybeNumber()};
    for (const Value& row : record["1"].items()) {
        BonusRow& cells = mWorldData.data.emplace_back();
        // A cell that isn't a number is kept as an empty one, so that the columns after it don't
        // shift.
        for (const Value& number : row.items()) cells.push_back(number.maybeNumber());
    }
    worldChanged()();
}

void Reset() { mWorldData = {}; }

Signal<>& worldChanged() {
    // Never deleted, so it can still be used while other statics are destroyed at exit.
    static auto* const signal = new Signal<>;
    return *signal;
}

int GetWorldLevel() { return mWorldData.level; }
int GetWorldMaxLevel() { return mWorldData.maxlevel; }
int GetWorldMaxAdd() { return mWorldData.maxadd; }
const std::vector<BonusRow>& GetWorldInfo() { return mWorldData.data; }

double GetWorldIndex(int column) {
    const double lead = double(OwnPlayer::getInstance().getSelfLevel()) - mWorldData.level;
    for (const BonusRow& row : mWorldData.data) {
        const auto mostLead = cell(row, kLeadColumn), value = cell(row, column);
        // The first fitting row wins, so the order of the rows matters. Level 50 in a world of 60
        // is a lead of -10: a row for -20 is passed over, and one for -5 is taken. A row with no
        // value in the wanted column is skipped and the search goes on.
        if (mostLead && lead <= *mostLead && value)
            return column == kGatedColumn && isTooEarlyFor(row) ? kNoBonus : *value;
    }
    return kNoBonus;
}

}  // namespace vuro::GameData
