#pragma once

#include "features/bag/parts/ItemShelf.h"

// The bag's grid with its categories, as the bag and the warehouse window both show it. They share the chosen category,
// and how far each category is scrolled.
namespace vuro::BagSide {

// `window` has the widgets of bag/Categories.json. It follows the bag by itself for as long as the window stands.
void build(Node& window, Node& panel, ItemSelection& selection, ItemShelf::Setup setup);

void sort(int pos);  // not too often
void Reset();

}  // namespace vuro::BagSide
