#pragma once

#include <span>

namespace vuro {

class TFighter;

// For a peerless skill the field darkens behind the attacker and its targets, until a burst on the attacker has played.
namespace TCombat {

double ShowWushuang(TFighter& attacker, int target, std::span<const int> furtherTargets);  // the attacker's wait
void SetEndWushuang(double delay);
void endWushuang();

}  // namespace TCombat

}  // namespace vuro
