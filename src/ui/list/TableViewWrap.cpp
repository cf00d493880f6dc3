#include "ui/list/TableViewWrap.h"

#include "engine/widget/Label.h"

namespace vuro {

namespace {

Ref<TableViewCell> defaultCell(TableView& view, int index) {
    Ref<TableViewCell> cell = view.dequeueCell();
    if (!cell) cell = make<TableViewCell>();
    cell->removeChildren();
    cell->setTag(index + 1);
    Label* label = cell->add(CreateShawdowStr(valueToString("Item", index), 25, {255, 255, 247}));
    label->setAnchor({0, 0.5});
    label->setPosition(10, 20);
    return cell;
}

template <class View>
Ref<View> createView(Node* parent, Size size) {
    auto view = make<View>(size);
    view->Init();
    if (parent) parent->add(view);
    return view;
}

}  // namespace

void TableViewWrap::Init() {
    events = {.cellCount = [this] { return maxCeil; },
              .cellSize =
                  [this](int) {
                      return CellExtent{ItemH, ItemW};
                  },
              .cellAtIndex = defaultCell};
    setBounce(true);
    setBarImage("skin/scroll_thumb.png");
    reloadData();
}

void TableViewWrap::Reset() {
    if (const auto prepare = beforeReload) prepare();
    reloadData();
}

void TableViewWrap::Update(std::optional<int> count) {
    maxCeil = count ? *count : cellsForData();
    Reset();
}

Ref<TableViewWrap> createTableView(Node* parent, Size size) { return createView<TableViewWrap>(parent, size); }

Ref<MultiTableViewWrap> createMultiTableView(Node* parent, Size size) {
    return createView<MultiTableViewWrap>(parent, size);
}

Ref<Label> CreateShawdowStr(std::string_view text, float size, Color color) {
    auto label = make<Label>(text.empty() ? " " : text, size, color.withAlpha(255));
    label->setShadow({18, 18, 18, 220}, {1, -1}, 0.9f);
    return label;
}

}  // namespace vuro
