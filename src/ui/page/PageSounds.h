#pragma once

namespace vuro {

void PlayDefSound();  // the click of every button
void PlayLevelUpSound();

}  // namespace vuro
