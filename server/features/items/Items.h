#pragma once

#include "server/features/items/Belongings.h"

// Items by id and count are paid and granted as Goods. This is for what needs a certain stack or piece.
namespace vuro::server {

class Server;

const ItemRecord* itemOf(const Role& role, int64_t oid, int pos = g_ITEM_POSITION_POCKET);
int64_t countOf(const Role& role, int itemId);  // in the bag

bool takeItem(Player& player, int64_t oid, int count = 1);  // from the bag; refuses with a notice

// What a task has the player use lies among the task items for as long as it is needed.
void lendTaskItem(Player& player, int itemId);
void takeTaskItem(Player& player, int itemId);

// The change answers a refusal, which the player sees and which undoes it, or "": the client then gets the difference.
bool changeItems(Player& player, const std::function<std::string(Belongings&)>& change);

// What "use" does. The effect comes after the checks of count and level; it answers whether the items are used up, and
// else tells the player why not. Of several effects for a row, the one added last counts.
struct ItemUse {
    const ItemRow& row;
    int count;
    int64_t targetOid;
};
void onItemUse(Server& server, std::function<bool(const ItemRow&)> isFor,
               std::function<bool(Player&, const ItemUse&)> effect);

Value wireRecord(const ItemRecord& item);

}  // namespace vuro::server
