#include "engine/widget/TableView.h"

#include <utility>

namespace vuro {

// Bounds the pile under a cell maker that never takes from it.
constexpr size_t kMostSpareCells = 128;

TableView::TableView(Size view, ScrollDirection direction) : ScrollView(view, direction) {
    setSwallowTouches(false);
    onScroll([this] {
        if (const auto handler = events.scroll) handler();
    });
}

void TableView::setDirection(ScrollDirection direction) {
    putAside(0, -1);
    spare_.clear();
    starts_ = {0};
    ScrollView::setDirection(direction);
    reloadData();
    jumpToTop();
}

void TableView::reloadData() {
    reloadWanted_ = filling_;
    if (filling_) return;
    measureCells();
    putAside(0, -1);
    setInnerSize(isVertical() ? Size(width(), starts_.back()) : Size(starts_.back(), height()));
    settle();
}

void TableView::measureCells() {
    std::vector<float> starts{0};
    const int count = events.cellCount && events.cellSize ? events.cellCount() : 0;
    for (int index = 0; index < count; ++index) {
        const CellExtent extent = events.cellSize(index);
        starts.push_back(starts.back() + std::max(0.f, along(Size(extent.width, extent.height))));
    }
    starts_ = std::move(starts);
}

Ref<TableViewCell> TableView::dequeueCell() {
    if (spare_.empty()) return nullptr;
    Ref<TableViewCell> cell = std::move(spare_.back());
    spare_.pop_back();
    return cell;
}

TableViewCell* TableView::cellAtIndex(int index) const {
    const auto found = shown_.find(index);
    return found == shown_.end() ? nullptr : found->second.get();
}

int TableView::indexAt(float distance) const {
    return static_cast<int>(std::ranges::upper_bound(starts_, distance) - starts_.begin()) - 1;
}

void TableView::scrolled() {
    if (std::exchange(filling_, true)) return;
    guarded("a list", [this] { showCellsInView(); });
    filling_ = false;
    // A cell maker has asked for it. One that always does must not spin the frame.
    if (std::exchange(reloadWanted_, false)) after(0, [this] { reloadData(); });
}

void TableView::showCellsInView() {
    constexpr float kSliver = 0.01f;
    const int first = std::max(0, indexAt(distanceFromStart() + kSliver));
    const int last = std::min(cellCount() - 1, indexAt(distanceFromStart() + along(size()) - kSliver));
    putAside(first, last);
    for (int index = first; index <= last; ++index) {
        if (!shown_.contains(index)) guarded("a list's cell", [&] { showCell(index); });
    }
}

void TableView::showCell(int index) {
    Ref<TableViewCell>& cell = shown_[index];  // a cell that fails stays empty and isn't asked for at every step
    if (const auto maker = events.cellAtIndex) cell = maker(*this, index);
    if (!cell) return;
    const float start = starts_[index], end = starts_[index + 1];
    cell->index_ = index;
    cell->setAnchor({});
    cell->setSize(isVertical() ? Size(width(), end - start) : Size(end - start, height()));
    isVertical() ? cell->setY(starts_.back() - end) : cell->setX(start);
    content().add(cell);
}

// All cells but those from `first` to `last`.
void TableView::putAside(int first, int last) {
    std::erase_if(shown_, [&](const auto& entry) {
        const auto& [index, cell] = entry;
        if (index >= first && index <= last) return false;
        if (cell) spare_.push_back(std::static_pointer_cast<TableViewCell>(cell->detach()));
        return true;
    });
    if (spare_.size() > kMostSpareCells) spare_.resize(kMostSpareCells);
}

void TableView::tapped(Vec2 ownPoint) {
    TableViewCell* cell =
        cellAtIndex(indexAt(distanceFromStart() + (isVertical() ? height() - ownPoint.y : ownPoint.x)));
    if (const auto handler = events.cellTouched; handler && cell) handler(*cell, ownPoint);
}

}  // namespace vuro
