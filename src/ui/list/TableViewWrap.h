#pragma once

#include <concepts>
#include <type_traits>

#include "engine/widget/TableView.h"

namespace vuro {

// What a list knows of its items: a fixed count, a function that counts, or the address of a vector that outlives the
// view, whose size is then read anew at each `Update`.
struct ListData {
    ListData() : ListData(0) {}
    ListData(std::integral auto fixed) : count([fixed] { return static_cast<int>(fixed); }) {}
    template <std::invocable Counter>
    ListData(Counter counter) : count([counter] { return static_cast<int>(counter()); }) {}
    template <class Item>
    ListData(const std::vector<Item>* items) : ListData([items] { return items->size(); }) {
        if constexpr (requires(Item item) { std::string(item.txt); }) {
            txt = [items](int index) { return std::string((*items)[index - 1].txt); };
        }
    }
    template <std::movable Item>
    ListData(std::vector<Item>* items) : ListData(static_cast<const std::vector<Item>*>(items)) {
        erase = [items](int index) { items->erase(items->begin() + index - 1); };
    }

    std::function<int()> count;
    // For lists without callbacks of their own. Indices count from 1.
    std::function<std::string(int index)> txt;
    std::function<void(int index)> erase;
};

// A table view of `maxCeil` cells of one size, unless listeners say otherwise. The fields may be changed before a
// reload. Lists are made by `InitGrid` (ReusingGrid.h) or `InitMTV` (GridList.h).
class TableViewWrap : public TableView {
public:
    using TableView::TableView;

    float ItemW = 80, ItemH = 60;
    int maxCeil = 100;  // cells, that is rows of a vertical grid
    int nRow = 1, nCol = 1;
    ListData data;
    std::function<void()> beforeReload;

    void Init();  // sets the default listeners and loads the cells

    // view->AddListener(&TableEvents::cellSize, [](int) { return CellExtent{.height = 100, .width = 380}; });
    template <class Listener>
    void AddListener(Listener TableEvents::*event, std::type_identity_t<Listener> listener) {
        events.*event = std::move(listener);
    }

    void Reset();  // `beforeReload`, then `reloadData`
    // After a change of the data: reloads, and the rows in view stay. Without a count of cells, `data` gives it.
    void Update(std::optional<int> count = {});

    int numberOfCells() const { return maxCeil; }
    int itemsPerCell() const { return std::max(1, isVertical() ? nCol : nRow); }
    int cellsForData() const { return (data.count() + itemsPerCell() - 1) / itemsPerCell(); }
    void setViewSize(Size size) { setSize(size); }
    Size getViewSize() const { return size(); }
    Size getContentSize() const { return innerSize(); }
};

// For grids: it keeps its touches from what lies below.
class MultiTableViewWrap : public TableViewWrap {
public:
    explicit MultiTableViewWrap(Size view) : TableViewWrap(view) { setSwallowTouches(true); }
};

// At (0, 0) of the parent, which may be null.
Ref<TableViewWrap> createTableView(Node* parent, Size size);
Ref<MultiTableViewWrap> createMultiTableView(Node* parent, Size size);

class Label;
Ref<Label> CreateShawdowStr(std::string_view text, float size, Color color);

}  // namespace vuro
