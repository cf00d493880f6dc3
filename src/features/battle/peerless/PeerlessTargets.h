#pragma once

#include <string_view>

// Markers on those whom a peerless skill will hit: fixed, or going round among those of whom it hits some.
namespace vuro {

class TFighter;

void NodoubleGetTarget(int rule, int place, std::string_view text);  // `place` of the own fighter that acts

namespace Nodouble {

void showTargetsOf(const TFighter& fighter);
void renewTargets();  // after 助战 has marked another enemy
void ClearAllTarget();

}  // namespace Nodouble

}  // namespace vuro
