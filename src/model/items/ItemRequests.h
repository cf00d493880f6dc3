#pragma once

#include <optional>

#include "config/items/ItemRecord.h"

// What the player asks of the server about his items. Nothing changes until its answer reaches BackpackData.
namespace vuro::ItemRequests {

// Warehouse pages count from 0.
void itemPut(int fromPos, int toPos, int64_t oid, std::optional<int> toPage = {});
void itemClearUp(int pos, std::optional<int> page = {});  // sorts
void itemGetBack();                                       // all of the temporary bag
void extendKnapsack(int pos, int openCells);

void use(int64_t oid, int count = 1);
void sell(int64_t oid, int count);
void wear(const ItemRecord& record);               // gear, an accessory or a cloak
void wearOnPet(int64_t equipOid, int64_t petOid);  // pet 0 is the baby companion
void takeOff(const ItemRecord& record);
void raiseStar(int64_t equipOid);
void OpenShouChongStar();  // uses the star general's soul that the first recharge gives

// Breaks down the piece of this oid. With a quality it goes on, one request at a time, through the bag's other pieces
// of that quality and kind (equipment, unless the oid names a pet's), until none is left or one fails.
void aotoResolveEquip(std::optional<int> quality, int64_t oid = 0);
size_t countResolvableLike(const ItemRecord& piece);  // how many such a run takes, this one included
void resolveAnswered(bool succeeded);
bool isResolving();  // such a run goes on
void stopResolving();

}  // namespace vuro::ItemRequests
