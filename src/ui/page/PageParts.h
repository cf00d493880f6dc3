#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/widget/Widget.h"

namespace vuro {

class BaseSubPage;

// What Update() sets on one widget; it is shown unless `hide` is set.
struct WidgetUpdate {
    std::optional<std::string> txt, title, img;
    std::optional<float> fontSize, scaleX, scaleY, percent;
    std::optional<Color> color;
    std::optional<Vec2> pos;
    std::optional<int> dir;  // of a progress bar: 0 grows from the left, 1 from the right
    bool hide = false;
};

// A further layout that is laid onto the main one.
struct LayoutPart {
    std::string jsn;
    std::optional<Vec2> position;
    std::optional<std::string> name;
    std::optional<Node::Tag> tag;
    int zorder = 0;
};

// What pages and sub pages share: a tree that is read from a layout, ways into it, hooks, and sub pages of their own.
class PageParts {
public:
    PageParts(const PageParts&) = delete;
    virtual ~PageParts() = default;

    const std::string& GetClassName() const { return className_; }
    int pageId() const { return pageId_; }
    Node* bg() const { return bg_; }  // the root of the tree; null while there is none

    // By name or path "a__b". Null while there is no tree, or when there is no such widget.
    template <class T = Widget>
    T* GetChild(std::string_view name) const {
        return bg_ ? bg_->find<T>(name) : nullptr;
    }
    // For what the layout must have: throws when it is missing.
    template <class T = Widget>
    T& get(std::string_view name) const {
        T* found = GetChild<T>(name);
        if (!found) throwMissing(name);
        return *found;
    }

    // Both do nothing while there is no tree.
    void setText(std::string_view name, const Value& text) const;
    bool Update(const std::vector<std::pair<std::string, WidgetUpdate>>& entries) const;

protected:
    // The layout is <className>.json in a folder of res/layouts unless setLayout() names another; "" is an empty layer.
    explicit PageParts(std::string className);
    void setLayout(std::string layout) { layout_ = std::move(layout); }
    void addLayoutPart(LayoutPart part) { parts_.push_back(std::move(part)); }

    virtual void AfterCreate() {}  // the tree stands: subscribe, fill it, ask for data
    virtual void BeforeClose() {}  // drop what points into the tree, kill named timers
    virtual void Reset() {}        // forget the role; runs shown or not

    // Listens for as long as the present tree stands.
    template <class... Arguments, class Listener>
    void watch(Signal<Arguments...>& signal, Listener listener) {
        if (bg_) bg_->hold(signal.subscribe(std::move(listener)));
    }

    Ref<Node> buildTree() const;  // null when the main layout can't be read
    void closeSubPages();
    void resetWithSubPages();

    Weak<Node> bg_;

private:
    friend class BaseSubPage;

    [[noreturn]] void throwMissing(std::string_view name) const;

    std::string className_, layout_;
    int pageId_;
    std::vector<LayoutPart> parts_;
    std::map<std::string, BaseSubPage*> subPages_;
};

// Gives a page class its one instance, which is made at the first call and lives as long as the client.
template <class Class>
class Single {
public:
    static Class& getInstance() { return instance_ ? *instance_ : *(instance_ = new Class); }
    static bool hasInstance() { return instance_ != nullptr; }

private:
    static inline Class* instance_ = nullptr;
};

}  // namespace vuro
