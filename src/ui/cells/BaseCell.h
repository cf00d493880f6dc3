#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

// What cells share: their look is drawn at its natural size and scaled to the cell's box. Anchor: centre.
class BaseCell : public Widget {
public:
    void setGridSize(float width, float height) { setSize({width, height}); }
    Size getGridSize() const { return size(); }
    void setSize(Size size) override;

    // A widget of the look; throws when there is none.
    template <class T = Widget>
    T& part(std::string_view name) const {
        T* found = find<T>(name);
        if (!found) throwMissing(name);
        return *found;
    }

protected:
    explicit BaseCell(std::string_view baseUnit);
    explicit BaseCell(Size natural);  // with an empty look

    Widget& look() const { return part(kLook); }

    // A tip opens as the finger comes down; in a list only at its release, so that a drag opens none.
    static bool opensTip(const Widget& touched, TouchPhase phase);

private:
    static constexpr char kLook[] = "look";

    void adopt(const Ref<Node>& look);
    [[noreturn]] static void throwMissing(std::string_view name);
};

}  // namespace vuro
