#pragma once

// The personal space, as far as other windows ask about it. Its own windows are placeholders.
namespace vuro::GeRenKongJianData {

inline bool newKongJianNewsFlag = false;  // there is news that the player hasn't seen

void askNewKongJianNewsFlag();
void clearData();

}  // namespace vuro::GeRenKongJianData
