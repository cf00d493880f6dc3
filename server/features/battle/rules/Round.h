#pragma once

#include "server/features/battle/rules/Battle.h"

namespace vuro::server::battle {

// Plays one round. Whatever changes a fighter goes through here, so that it is also written down, once.
class Round {
public:
    explicit Round(Battle& battle) : battle(battle) {}

    void play();

    // Changes are written to the step begun last; a fighter's go to its last entry there.
    void begin(Step::Deed deed);
    void beginEntry(const Fighter& fighter);
    void note(const Fighter& fighter, Change change);

    // Answers with what really changed. A fighter whose life ends falls.
    int64_t changeLife(Fighter& fighter, int64_t amount, Change how = {});
    void changeMana(Fighter& fighter, int64_t amount, int cause = 0);
    void revive(Fighter& fighter, int64_t life);
    void addStatus(Fighter& fighter, Status status);
    void removeStatus(Fighter& fighter, int statusId);
    void spreadAuras(Fighter& fighter);
    void enter(Fighter& fighter);  // after it has got its place

    // What follows from the last step's wounds: statuses end, the fallen rise or take their summons along, bosses rage.
    void settle();

    Battle& battle;
    RoundLog log;

private:
    void playPeerless();
    void takeTurn(Fighter& fighter);
    void cast(Fighter& fighter, const Command& command);
    void tryCatch(Fighter& fighter, int target);
    void useItem(Fighter& fighter, const Command& command);
    void callUp(Fighter& role, int pet);
    void tryEscape(Fighter& fighter);
    void upkeep(Fighter& fighter);
    void mourn(Fighter& fighter);
    void rage(Fighter& fighter);
    void dismiss(const Fighter& leader, const std::function<bool(const Fighter&)>& follows);

    std::vector<Fighter*> fallen_;  // since the last settle()
};

}  // namespace vuro::server::battle
