#pragma once

#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"
#include "server/features/items/Items.h"
#include "support/OnlineGame.h"
#include "ui/cells/ItemGrid.h"
#include "ui/page/BasePage.h"
#include "world/object/BaseObject.h"

namespace vuro {

inline constexpr int kPotion = 301, kIron = 602, kSword = 101200;

// A role in the world, with ways to give it things and to look into the windows' cells.
class BagGame : public OnlineGame {
public:
    explicit BagGame(int level = 1, Options options = {}) : OnlineGame(std::move(options)) {
        server.options.startLevel = level;
        enterWorld();
        settle();
    }

    void settle() { frames(10); }  // a request, its answer and the redrawing
    void click(std::string_view widget) { tap(widget), settle(); }

    server::Role& role() { return server.player().role; }
    void give(const server::Goods& goods) {
        ASSERT_TRUE(server::grant(server.player(), goods));
        settle();
    }
    void give(int itemId, int count = 1) { give(server::Goods::item(itemId, count)); }

    const ItemGrid* cellAt(std::string_view slot) const {
        const Node* node = Hands::findOnScreen(slot);
        if (!node) throw std::runtime_error("no slot " + std::string(slot));
        const auto* cell = node->find("look") ? dynamic_cast<const ItemGrid*>(node->find("look")->parent()) : nullptr;
        return cell && cell->isVisible() ? cell : nullptr;
    }
    // The item's id and count; zeros for an empty slot.
    std::pair<int, int> shownAt(std::string_view slot) const {
        const ItemGrid* cell = cellAt(slot);
        return cell ? std::pair(*cell->itemId, cell->count.toInt()) : std::pair(0, 0);
    }

    // Whether the client holds just what the server does.
    bool agrees() {
        using namespace BackpackData;
        ItemTable held;
        size_t records = 0;
        for (const ItemTable* table : {&getBackPackData(), &getEquipData(), &getPetEquipData(), &getStoreData(),
                                       &getTempData(), &getTaskData()}) {
            held.insert(table->begin(), table->end());
            records += table->size();
        }
        return records == held.size() && held == role().state<server::Belongings>().items;
    }
};

inline BaseObject* figureIn(Node& node) {
    if (BaseObject* figure = BaseObject::of(&node)) return figure;
    for (Node* child : node.children()) {
        if (BaseObject* figure = figureIn(*child)) return figure;
    }
    return nullptr;
}

inline std::pair<int, int> stack(int itemId, int count = 1) { return {itemId, count}; }
inline constexpr std::pair<int, int> kNothing;

}  // namespace vuro
