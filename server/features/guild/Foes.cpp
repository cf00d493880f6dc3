#include "server/features/guild/Foes.h"

#include <algorithm>
#include <cmath>

#include "core/constants/Battle.h"
#include "server/Maps.h"
#include "server/Server.h"
#include "server/features/battle/Parties.h"

namespace vuro::server {

battle::Fighter guildFoe(std::string_view name, int body, int level, double hardiness) {
    constexpr int kPattern = 10005;
    battle::Fighter foe = monster(kPattern, std::max(level, 1));
    disguise(foe, name, body);
    for (const Attr attack : {Attr::GJ, Attr::JS}) {
        int64_t& strength = foe.attributes[attack];
        strength = static_cast<int64_t>(double(strength) * std::sqrt(hardiness));
    }
    const auto life = static_cast<int64_t>(double(foe.maxLife()) * hardiness);
    setLife(foe, life, life);
    foe.lives = std::max(static_cast<int>(hardiness), 1);
    return foe;
}

int levelOf(const std::vector<Player*>& band) {
    return std::ranges::max(band, {}, [](const Player* one) { return one->role.level; })->role.level;
}

void setLife(battle::Fighter& fighter, int64_t life, int64_t most) {
    fighter.attributes[Attr::HP] = std::max<int64_t>(life, 1);
    fighter.attributes[Attr::MHP] = std::max<int64_t>(most, 1);
}

std::shared_ptr<battle::Fight> fightForGuild(Player& player, FightSetup setup,
                                             std::function<void(Player&, const FightOutcome&)> ended) {
    if (setup.sides[0].empty()) setup.sides[0] = partyOf(player.server, player.role);
    setup.type = g_FIGHT_SUBTYPE_QUICK_FIGHT;
    setup.speedUp = 1;
    setup.ended = afterFight(player, std::move(ended));
    return startFight(player.server, std::move(setup));
}

int64_t lifeLeftOfFoes(const FightOutcome& outcome) {
    int64_t life = 0;
    for (const battle::Fighter& one : outcome.fighters) life += one.side == 1 && !one.isDead() ? one.life() : 0;
    return life;
}

bool isFreeToSetOut(Player& player) {
    if (refuseWhileFighting(player)) return false;
    if (isInstance(player.role.place.mapId)) return player.notice("副本里不能使用此功能，请先离开副本"), false;
    return player.watching;
}

}  // namespace vuro::server
