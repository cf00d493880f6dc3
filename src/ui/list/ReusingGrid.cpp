#include "ui/list/ReusingGrid.h"

#include <utility>

#include "ui/kit/ColorTheme.h"
#include "ui/kit/Placement.h"

namespace vuro {

namespace {

struct Rows {
    TableViewWrap& view;
    std::function<Ref<Node>()> makeItem;
    std::function<void(Node&, int)> fill;
    Ref<TableViewCell> reserve;  // for the row that the first drag brings in before another has left

    // An item's order is its column; its tag and name stay the caller's.
    Ref<TableViewCell> makeRow() const {
        auto row = make<TableViewCell>();
        for (int column = 0; column < view.nCol; ++column) {
            Node* item = row->add(makeItem(), column);
            const Size size = item->boundingBox().size();
            placeCorner(*item, {view.ItemW * static_cast<float>(column) + (view.ItemW - size.width) / 2,
                                (view.ItemH - size.height) / 2});
        }
        return row;
    }

    Ref<TableViewCell> rowAt(int rowIndex) {
        Ref<TableViewCell> row = view.dequeueCell();
        if (!row) row = reserve ? std::exchange(reserve, nullptr) : makeRow();
        for (Node* item : row->children()) {
            const int index = rowIndex * view.nCol + item->order();
            item->setVisible(index < view.data.count());
            if (item->isVisible()) fill(*item, index);
        }
        ChangeNewColorTmp(&view);
        return row;
    }
};

}  // namespace

TableViewWrap* InitNodeGrid(Node& panel, ListData data, Size slot, std::function<Ref<Node>()> makeItem,
                            std::function<void(Node& item, int index)> fill) {
    TableViewWrap* view = panel.add(make<MultiTableViewWrap>(panel.size()));
    view->maxCeil = 0;
    view->Init();
    view->ItemW = slot.width;
    view->ItemH = slot.height;
    view->nCol = std::max(1, static_cast<int>(panel.width() / std::max(1.f, slot.width)));
    view->data = std::move(data);

    const auto rows = std::make_shared<Rows>(Rows{*view, std::move(makeItem), std::move(fill), nullptr});
    view->events.cellAtIndex = [rows](TableView&, int index) { return rows->rowAt(index); };
    view->maxCeil = view->cellsForData();
    view->reloadData();
    if (view->minOffset() != view->maxOffset()) rows->reserve = rows->makeRow();
    return view;
}

}  // namespace vuro
