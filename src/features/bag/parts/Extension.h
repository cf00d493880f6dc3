#pragma once

// Offering the player more cells, for silver and later for gold.
namespace vuro::Extension {

void offerBagCells();
void offerStorePage();

}  // namespace vuro::Extension
