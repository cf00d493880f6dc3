#pragma once

#include "server/Goods.h"

// The month card and the year card, each with a daily and a weekly gift.
namespace vuro::server {

class Player;
struct Role;

enum class CardKind { Month, Year };

// By 30 or 365 days. A month card rests while a year card runs.
void extendCard(Player& player, CardKind kind);
bool cardRuns(const Role& role, CardKind kind);
inline bool hasCard(const Role& role) { return cardRuns(role, CardKind::Month) || cardRuns(role, CardKind::Year); }
Goods withCardBonus(const Role& role, Goods spoils);  // a fight pays more experience
int64_t cardsEnd(const Role& role);                   // of the later one

}  // namespace vuro::server
