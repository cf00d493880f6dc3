#pragma once

namespace vuro {

void PlayDefSound();      // the click of every button
void PlayLevelUpSound();  // once for all who rise at the same time

}  // namespace vuro
