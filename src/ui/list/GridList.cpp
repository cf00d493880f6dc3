#include "ui/list/GridList.h"

#include "base/Log.h"
#include "engine/widget/Label.h"
#include "ui/kit/ColorTheme.h"

namespace vuro {

namespace {

void addDefaultLabel(const TableViewWrap& view, TableViewCell& cell, int cellIndex, int itemIndex, int position) {
    if (itemIndex > view.data.count()) return;
    const std::string text =
        view.data.txt ? view.data.txt(itemIndex) : valueToString("Item-", cellIndex, "-", position);
    const Color color = position == 2 || position == 4 ? Color{255, 0, 128} : Color{255, 255, 247};
    const auto before = static_cast<float>(position - 1);
    Label* label = cell.add(CreateShawdowStr(text, 30, color));
    label->setAnchor({});
    label->setPosition(view.isVertical() ? Vec2(view.ItemW * before, 0) : Vec2(0, -view.ItemH * before));
}

Ref<TableViewCell> fillCell(TableViewWrap& view, int cellIndex, const CellMaker& makeCell) {
    Ref<TableViewCell> cell = view.dequeueCell();
    if (!cell) cell = make<TableViewCell>();
    cell->removeChildren();
    const int places = view.itemsPerCell();
    cell->setPosition(0, view.isVertical() ? 0 : view.ItemH * static_cast<float>(places - 1));
    for (int position = 1; position <= places; ++position) {
        const int itemIndex = cellIndex * places + position;
        makeCell ? makeCell(*cell, cellIndex, itemIndex, position)
                 : addDefaultLabel(view, *cell, cellIndex, itemIndex, position);
    }
    cell->setTag(cellIndex);
    ChangeNewColorTmp(&view);
    return cell;
}

std::optional<int> itemAt(const TableViewWrap& view, const TableViewCell& cell, Vec2 point) {
    const float steps = view.isVertical() ? std::ceil(point.x / view.ItemW)
                                          : static_cast<float>(view.nRow) - std::floor(point.y / view.ItemH);
    const bool beside = view.isVertical() ? !(steps <= static_cast<float>(view.nCol))
                                          : !(point.y <= view.ItemH * static_cast<float>(view.nRow));
    if (beside) return {};
    const int index = cell.index() * view.itemsPerCell() + std::max(1, static_cast<int>(steps));
    return index <= view.data.count() ? std::optional(index) : std::nullopt;
}

void selectInGrid(TableViewWrap& view, TableViewCell& cell, Vec2 point, const SelectHandler& onSelect) {
    const auto index = itemAt(view, cell, point);
    if (!index) return;
    if (onSelect) return onSelect(cell, point, *index);
    cclogf("OnItemSelected idx = %d", *index);
    if (!view.data.erase) return;
    view.data.erase(*index);
    view.Update();
}

void selectInLine(TableViewCell& cell, const SelectHandler& onSelect) {
    if (onSelect) return onSelect(cell, {}, cell.index());
    cclogf("OnItemSelected cell idx = %d, tag = %d", cell.index(), static_cast<int>(cell.tag()));
}

}  // namespace

TableViewWrap* InitMTV(Node& parent, ListData data, int rows, int cols, float itemW, float itemH,
                       SelectHandler onSelect, CellMaker makeCell, ScrollDirection direction,
                       std::function<void()> beforeReload) {
    const bool grid = rows != 1 && cols != 1;
    const Size size(itemW * static_cast<float>(cols), itemH * static_cast<float>(rows));
    TableViewWrap* view = grid ? parent.add(make<MultiTableViewWrap>(size)) : parent.add(make<TableViewWrap>(size));
    view->maxCeil = 0;
    view->setDirection(direction);
    view->Init();
    view->beforeReload = std::move(beforeReload);
    view->ItemW = itemW;
    view->ItemH = itemH;
    view->nRow = rows;
    view->nCol = cols;
    view->data = std::move(data);
    view->maxCeil = view->cellsForData();
    view->events.cellTouched = [view, grid, onSelect = std::move(onSelect)](TableViewCell& cell, Vec2 point) {
        grid ? selectInGrid(*view, cell, point, onSelect) : selectInLine(cell, onSelect);
    };
    view->events.cellAtIndex = [view, makeCell = std::move(makeCell)](TableView&, int index) {
        return fillCell(*view, index, makeCell);
    };
    view->reloadData();
    return view;
}

TableViewWrap* InitMTV2(Node& parent, ListData data, int rows, int cols, float itemW, float itemH,
                        SelectHandler2 onSelect, CellMaker2 makeCell, ScrollDirection direction,
                        std::function<void()> beforeReload) {
    SelectHandler select;
    if (onSelect) select = [onSelect](TableViewCell& cell, Vec2 point, int index) { onSelect(index, cell, point); };
    CellMaker maker;
    if (makeCell) {
        maker = [makeCell](TableViewCell& cell, int cellIndex, int itemIndex, int position) {
            makeCell(cell, itemIndex, position, cellIndex);
        };
    }
    TableViewWrap* view =
        InitMTV(parent, std::move(data), rows, cols, itemW, itemH, select, maker, direction, std::move(beforeReload));
    view->setViewSize(parent.size());
    return view;
}

void SetMTVContentOffsetByIndex(TableViewWrap* view, int index) {
    if (!view || !view->isVertical()) return;
    const int rowsAbove = (std::max(index, 1) - 1) / view->itemsPerCell();
    const float offset = view->minOffset().y + view->ItemH * static_cast<float>(rowsAbove);
    view->setContentOffset({0, std::min(offset, view->maxOffset().y)});
}

}  // namespace vuro
