#pragma once

#include <cstdint>

// What the peerless overlay shows to a beginner.
namespace vuro::Nodouble {

// A new pet's skill, in place of the hexagon, for three seconds or until a touch.
void introduceIfNew(int key);
void ShowWsIcon();
void ShowPetSkillInfo();  // the tip of the pet that was introduced last

// The pet that the story's task asks the player to try.
void CheckPetGuide();
void RemovePetGuide();

// Whom to choose next.
void GetNextGuide();
void ShowFightGuide(int64_t body);  // 1: the hint on the auto button

}  // namespace vuro::Nodouble
