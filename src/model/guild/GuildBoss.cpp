/*
 * Keeps the guild boss's state and the damage ranking as the server's numbered fields tell them.
 * State messages may be partial and are merged field by field, while a ranking replaces the old
 * one whole. Both end in a signal, but forgetting them gives none.
 */
#include "model/guild/GuildBoss.h"

#include <algorithm>

#include "model/player/OwnPlayer.h"

namespace vuro::GuildBoss {

namespace {

State current;
Ranking ranks;

// The keys do not follow the order of the struct: "6" fills jobForm, and "4" and "5" fill level
// and dealt.
Damage damageFrom(const Value& row) {
    return {row["1"].toInt64(), row["2"].toText(), row["3"].toInt(),
            row["6"].toInt(),   row["4"].toInt(),  row["5"].toInt64()};
}

int GetMyIndex() {
    const auto own = std::ranges::find(ranks.data, OwnPlayer::getInstance().charId(), &Damage::charid);
    return own == ranks.data.end() ? 0 : static_cast<int>(own - ranks.data.begin()) + 1;
}

}  // namespace

std::optional<int64_t> State::fightsLeft() const {
    // Unknown is kept apart from none left. With both counts told, 3 of 5 leaves 2, and 6 of 5 is
    // held at 0.
    if (!fightcnt || !fightmaxcnt) return std::nullopt;
    return std::max<int64_t>(int64_t{*fightmaxcnt} - *fightcnt, 0);
}

Events& events() {
    static Events all;
    return all;
}

const State& state() { return current; }
const Ranking& ranking() { return ranks; }
// An unset optional compares as less than 0, so unknown health or fights give false.
bool IsCanFight() { return current.hp > 0 && current.fightsLeft() > 0; }

void SetData(const Value& fields) {
    const auto take = [](auto& field, auto told) { field = told ? told : field; };
    take(current.id, fields["1"].maybeInt());
    take(current.level, fields["2"].maybeInt());
    take(current.boss, fields["3"].maybeInt());
    take(current.hp, fields["4"].maybeInt64());
    take(current.maxhp, fields["5"].maybeInt64());
    take(current.canfight, fields["10"].maybeInt());
    take(current.fightcnt, fields["11"].maybeInt());
    take(current.fightmaxcnt, fields["12"].maybeInt());
    events().stateChanged();
}

void setRanking(const Value& rows) {
    if (!rows.isTable()) return;
    ranks = {};
    for (const auto& [position, row] : rows.entries()) {
        // Position 1 is the own row and stays out of the list.
        if (position.toInt() > 1 && row.isTable()) ranks.data.push_back(damageFrom(row));
    }
    ranks.myIndex = GetMyIndex();
    if (rows[1].isTable()) {
        ranks.selfData = damageFrom(rows[1]);
    } else if (ranks.myIndex > 0) {
        // Without an own row the player's entry in the list serves instead; if he is not there
        // either, selfData stays unset.
        ranks.selfData = ranks.data[ranks.myIndex - 1];
    }
    events().rankingChanged();
}

void forgetState() { current = {}; }

void Reset() {
    forgetState();
    ranks = {};
}

}  // namespace vuro::GuildBoss
