#pragma once

#include "engine/widget/Button.h"
#include "ui/list/TableViewWrap.h"

namespace vuro {

// A list or grid over a panel that holds the hidden template "PanelUnit", and perhaps a "txtEmpty" for a list without
// entries, which shows from the first update() on: before, nobody knows. The units are named "unit1" … after their
// entries; `fill` gets a unit's "btnSelect".
class Rows {
public:
    using Fill = std::function<void(Button& row, int index)>;

    // For a layout that calls the three otherwise.
    struct Names {
        std::string_view unit = "PanelUnit", row = "btnSelect", empty = "txtEmpty";
    };

    void build(Node& panel, ListData data, Fill fill) { build(panel, std::move(data), std::move(fill), Names()); }
    void build(Node& panel, ListData data, Fill fill, const Names& names);
    void update();  // the rows in view stay
    void scrollTo(int index);
    void setVisible(bool visible);
    Ref<Node> newUnit() const;

private:
    Weak<TableViewWrap> view_;
    Weak<Node> template_, emptyHint_;
    bool filled_ = false;
};

void shadeRow(Button& row, int index);

// Shrinks a label that has become wider than its parent. The text is plain.
void setFitted(const Node& root, std::string_view label, const Value& text);

std::string fraction(int64_t part, int64_t whole);  // "3/5"
void placeInMiddle(Node& child);                    // of its parent, shrunk to fit

}  // namespace vuro
