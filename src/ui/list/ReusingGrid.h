#pragma once

#include "ui/list/TableViewWrap.h"

namespace vuro {

// A layout holds one hidden row or cell, the pattern, of which a list shows copies.
inline Ref<Widget> shownCopy(const Node& pattern) {
    const auto copy = pattern.cloneAs<Widget>();
    copy->setVisible(true);
    return copy;
}

// Makes the items of InitGrid. It has a copy of its own, so the pattern may go.
inline auto copiesOf(const Node& pattern) {
    return [kept = shownCopy(pattern)] { return kept->cloneAs<Widget>(); };
}

// A vertical list or grid that fills the panel, with as many columns of `slot` as fit. Only the items in view and one
// more row are ever made: scrolling hands them to `fill` again, which must therefore set all that differs between
// entries. `index` counts from 0. Items take their own touches. After a change of the data call the view's Update().
TableViewWrap* InitNodeGrid(Node& panel, ListData data, Size slot, std::function<Ref<Node>()> makeItem,
                            std::function<void(Node& item, int index)> fill);

// The same for items of one class:
//     InitGrid(get("items"), &items_, {90, 90}, [] { return ItemGrid::createMS(); },
//              [this](ItemGrid& cell, int index) { cell.setRecord(items_[index]); });
template <class Make, class Fill>
TableViewWrap* InitGrid(Node& panel, ListData data, Size slot, Make makeItem, Fill fill) {
    using Item = typename std::invoke_result_t<Make>::element_type;
    return InitNodeGrid(panel, std::move(data), slot, std::move(makeItem),
                        [fill](Node& item, int index) { fill(static_cast<Item&>(item), index); });
}

// The same for copies of a pattern, in its size.
template <class Fill>
TableViewWrap* InitGrid(Node& panel, ListData data, const Node& pattern, Fill fill) {
    return InitGrid(panel, std::move(data), pattern.size(), copiesOf(pattern), std::move(fill));
}

}  // namespace vuro
