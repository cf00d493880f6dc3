#pragma once

#include <map>

#include "engine/widget/ScrollView.h"

namespace vuro {

class TableView;

class TableViewCell : public Node {
public:
    TableViewCell() { setPassesColorDown(true); }
    int index() const { return index_; }  // from 0

private:
    friend class TableView;
    int index_ = -1;
};

struct CellExtent {
    float height = 0, width = 0;
};

struct TableEvents {
    std::function<int()> cellCount;
    std::function<CellExtent(int index)> cellSize;
    std::function<Ref<TableViewCell>(TableView& view, int index)> cellAtIndex;  // should try `view.dequeueCell()`
    std::function<void(TableViewCell& cell, Vec2 pointInView)> cellTouched;
    std::function<void()> scroll;
};

// A list of which only the cells in view exist; those that leave it are used again. Cells run from the top down, or
// from the left, and keep their own place across that direction. Touches are not swallowed. A tap that a widget in the
// cell has swallowed is no `cellTouched`. A clone is only a scroll view with the cells that were in view.
class TableView : public ScrollView {
public:
    explicit TableView(Size view = {}, ScrollDirection direction = ScrollDirection::Vertical);

    TableEvents events;

    // Asks for count, sizes and cells anew.
    void reloadData();
    Ref<TableViewCell> dequeueCell();             // with the children it had; null when none is spare
    TableViewCell* cellAtIndex(int index) const;  // null when not in view
    void setDirection(ScrollDirection direction) override;

protected:
    void scrolled() override;
    void tapped(Vec2 ownPoint) override;

private:
    int cellCount() const { return static_cast<int>(starts_.size()) - 1; }
    int indexAt(float distance) const;
    void measureCells();
    void showCellsInView();
    void showCell(int index);
    void putAside(int first, int last);

    std::vector<float> starts_{0};  // of each cell, and the end of the last, from the start of the content
    std::map<int, Ref<TableViewCell>> shown_;
    std::vector<Ref<TableViewCell>> spare_;
    bool filling_ = false, reloadWanted_ = false;
};

}  // namespace vuro
