#pragma once

#include "engine/widget/ScrollView.h"

namespace vuro {

// A scroll view that lines up ready-made entries, from the top down or from the left. All of them exist all the time:
// for long lists use a TableView. What an entry stands for can go into its `data()`.
class ListView : public ScrollView {
public:
    using ScrollView::ScrollView;

    template <class T>
    T* append(const Ref<T>& entry) {
        T* added = content().add(entry);
        refresh();
        return added;
    }
    void clear();
    std::vector<Node*> entries() const { return content().children(); }

    void setGap(float gap);
    void refresh();  // after entries have changed their size; hidden ones take no room

    void scrollTo(const Node& entry);  // until it stands in the middle, or as near as it gets

    // A tap on an entry, counted from 0, unless a widget in it has swallowed the touch.
    void onSelect(std::function<void(size_t index, Node& entry)> handler) { selectHandler_ = std::move(handler); }

protected:
    Ref<Node> cloneSelf() const override;
    void tapped(Vec2 ownPoint) override;

private:
    float gap_ = 0;
    std::function<void(size_t, Node&)> selectHandler_;
};

}  // namespace vuro
