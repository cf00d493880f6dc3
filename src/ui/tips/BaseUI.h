#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/widget/Widget.h"

namespace vuro {

// The layout of the node's name as a plain node, without a page's mask and registry. A path "a__b" names direct
// children, from the layout's top level down; setters pass over a path that leads nowhere.
class BaseUI : public Widget {
public:
    explicit BaseUI(std::string scriptName = {});

    void setScriptName(std::string scriptName) { setName(std::move(scriptName)); }
    virtual bool init();  // false when the layout can't be read
    Widget* uilayout() const { return uilayout_; }

    template <class T = Widget>
    T* getChild(std::string_view path) const {
        return dynamic_cast<T*>(follow(path));
    }
    // For what the layout must have: throws when it is missing.
    template <class T = Widget>
    T& get(std::string_view path) const {
        T* found = getChild<T>(path);
        if (!found) throwMissing(path);
        return *found;
    }

    void setChildVisible(std::string_view path, bool visible) const;
    void setChildEnabled(std::string_view path, bool enabled) const;
    void setChildTouchEnabled(std::string_view path, bool enabled) const;
    void setChildText(std::string_view path, const Value& text) const;

    std::map<std::string, std::function<void()>> handler;  // by path; called when a touch ends on the widget
    void registerListener() const;
    void clearListener() const;
    void dispose() const { clearListener(); }

    // No touch gets past the node, wherever it comes down.
    static void initBgTouch(Node& node);

private:
    Node* follow(std::string_view path) const;
    [[noreturn]] void throwMissing(std::string_view path) const;

    Weak<Widget> uilayout_;
};

}  // namespace vuro
