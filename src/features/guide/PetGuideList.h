#pragma once

// The pets whose peerless skill is still to be introduced; kept on the device.
namespace vuro::Guide {

void AddPetGuide(int petId);   // only one that the pet table wants introduced
bool CheckPetGuide(int body);  // true once for each time that it was added

}  // namespace vuro::Guide
