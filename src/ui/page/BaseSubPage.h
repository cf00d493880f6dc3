#pragma once

#include "ui/page/PageParts.h"

namespace vuro {

// A panel inside a page or another sub page, such as a tab. It is built at its first Show and from then on only shown
// and hidden, until its owner closes. It has no mask, no place of its own and no click sound.
class BaseSubPage : public PageParts {
public:
    struct Handlers {
        std::function<void(Widget&)> onTouchBegan, onTouchMoved, onTouchEnded, onTouchCanceled;
        std::optional<bool> SwallowTouches;
    };

    // The owner's close and reset reach the sub page. Once it is built, `parent` is only tested for null.
    bool Show(Node* parent, PageParts* owner = nullptr);
    void HideWindow();
    bool IsShow() const { return bg_ && bg_->isVisible(); }
    bool IsOpened() const { return bg_ != nullptr; }
    void Close(double delay = 0);
    void Clear();

    void SubPageBeforeCloseCall();  // forgets the tree, which goes with the owner's
    void SubPageResetCall() { resetWithSubPages(); }

    Node* GetChildNode(std::string_view name = {}, Node* root = nullptr) const;
    static bool regDefButtonCallback(Widget* widget, Handlers handlers);

protected:
    using PageParts::PageParts;

    // From a constructor for every build; once it is built, for the present tree.
    void button(std::string name, std::function<void()> onTouchEnded);
    void button(std::string name, Handlers handlers);

    virtual void updateVisible() {}  // after every change between shown and hidden

private:
    bool build(Node& parent, PageParts* owner);
    void wireButton(std::string_view name, Handlers handlers);

    std::vector<std::pair<std::string, Handlers>> buttons_;
};

template <class Class>
class SubPage : public BaseSubPage, public Single<Class> {
protected:
    explicit SubPage(std::string className) : BaseSubPage(std::move(className)) {}
};

}  // namespace vuro
