#pragma once

#include <span>

#include "base/Geometry.h"
#include "features/battle/records/FighterRecord.h"

namespace vuro {

class Node;
class TFighter;

// The battle field: its layers, its slots, and who comes and goes.
namespace TCombat {

inline constexpr double DefaultRate = 1;

void preloadGround();  // reading it would hold up the first fight for a frame
void buildScene();     // on the fight layer, into `combat()`
void removeScene();    // with all actors

void setRate(double rate);
Vec2 GetXYByPos(int slot);  // (0, 0) for no slot, and without a scene
void shakeScreen();

void AddFighterLayer(const FighterRecord& record, bool initial = false);
bool summon(std::span<const int> indexes);  // places those that wait in `newFighter`; false when none did
void RemoveFighter(int index);              // from view; it stays registered
void RemoveFighterCB(const Node& node);     // the fighter of that node won't be back
void clearDeadFighters();                   // out of the registry go those who won't
TFighter* getActorByCharid(int64_t charId);

}  // namespace TCombat

}  // namespace vuro
