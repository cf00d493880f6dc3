#pragma once

#include <cstdint>

// The lines that the fight's monster group speaks when their conditions hold.
namespace vuro {

void talkAtRoundStart();
void talkAtAttack(int place, int64_t skillId);  // of a fighter of the other side; `place` counts from 0

}  // namespace vuro
