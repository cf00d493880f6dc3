#pragma once

#include <array>
#include <deque>
#include <functional>
#include <optional>

#include "server/features/battle/rules/Dice.h"
#include "server/features/battle/rules/Steps.h"

namespace vuro::server::battle {

inline constexpr int kPlaces = 16;  // a side
inline constexpr int kMostEnergy = 10;

struct Command {
    // The best is chosen in the fighter's turn, by who stands then.
    enum class What { Cast, CastBest, Defend, Catch, UseItem, CallUp, Escape };

    What what = What::Cast;
    int target = 0;  // 0: the fighter chooses; of a call: the pet
    int id = 0;      // of the skill (0: the normal attack) or the item
};

enum class Readiness { Ready, Lacking, Sealed, Cooling };

// A fight by its rules alone: it knows no player, message or clock.
class Battle {
public:
    using Sides = std::array<std::vector<Fighter>, 2>;

    // Throws when a side has nobody standing or more than its places.
    Battle(Sides sides, uint64_t seed, int mostRounds);

    std::vector<Hurt> open();  // what passive skills give before the first round
    void beginRound();
    RoundLog playRound();  // who has no command decides by itself

    bool isOver() const;
    int playedRounds() const { return played_; }
    int winner() const;  // a side; the challenged one when the rounds run out

    Readiness peerlessReadiness(const Fighter& fighter) const;
    bool choosePeerless(int index);  // spends the energy; false when the fighter isn't ready
    bool withdraw(int64_t owner);    // true when that decides the fight; what his side has won stays with his comrades

    Fighter* find(int index);
    const Fighter* find(int index) const;
    std::vector<Fighter*> standing(int side);
    Fighter& enlist(Fighter fighter, int side);
    bool place(Fighter& fighter);  // false without a free place

    std::deque<Fighter> fighters;
    Dice dice;
    const int mostRounds;
    int round = 0;
    std::array<int, 2> energy{};
    std::map<int, Command> commands;  // of this round, by fighter
    std::vector<int> peerless;        // the fighters chosen for this round, in order
    std::array<int, 2> marked{};      // whom a side's star generals and peerless skills turn to while they can

    // Takes one from the bag of the fighter's owner; false when there is none.
    std::function<bool(const Fighter&, int itemId)> takeItem = [](const Fighter&, int) { return false; };

private:
    bool hasStanding(int side) const;
    void gatherEnergy(int side, int points);

    int played_ = 0;
    std::optional<int> won_;
};

}  // namespace vuro::server::battle
