#pragma once

#include "engine/widget/Layout.h"

// For widgets that carry a layout of their own. Both throw LayoutError for what is missing.
namespace vuro {

inline Widget* addLayout(Node& owner, std::string_view name) {
    const Ref<Widget> layout = loadLayout(name);
    if (!layout) throw LayoutError(valueToString("no layout '", name, "'"));
    return owner.add(layout);
}

template <class T>
T& required(const Node& root, std::string_view path) {
    T* found = root.find<T>(path);
    if (!found) throw LayoutError(valueToString("no widget '", path, "' in '", root.name(), "'"));
    return *found;
}

}  // namespace vuro
