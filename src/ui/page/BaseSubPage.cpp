#include "ui/page/BaseSubPage.h"

#include "base/Log.h"

namespace vuro {

void BaseSubPage::button(std::string name, std::function<void()> onTouchEnded) {
    button(std::move(name), Handlers{.onTouchEnded = [call = std::move(onTouchEnded)](Widget&) { call(); }});
}

void BaseSubPage::button(std::string name, Handlers handlers) {
    if (bg_) return wireButton(name, std::move(handlers));
    buttons_.emplace_back(std::move(name), std::move(handlers));
}

void BaseSubPage::wireButton(std::string_view name, Handlers handlers) {
    if (!regDefButtonCallback(GetChild(name), std::move(handlers))) cclogex("BaseSubPage btn ", name, " not find");
}

bool BaseSubPage::Show(Node* parent, PageParts* owner) {
    if (!parent) return false;
    if (IsShow()) return true;
    if (!IsOpened() && !build(*parent, owner)) return false;
    bg_->setVisible(true);
    updateVisible();
    return true;
}

bool BaseSubPage::build(Node& parent, PageParts* owner) {
    cclogex("============ ", pageId(), " : ", GetClassName(), ":Show()============");
    const Ref<Node> root = buildTree();
    if (!root) {
        cclogex("============ BaseSubPage:Show() widgetFromJsonFile : ", layout_, "fail ============");
        return false;
    }
    bg_ = parent.add(root);
    for (const auto& [name, handlers] : buttons_) wireButton(name, handlers);
    if (owner) owner->subPages_[GetClassName()] = this;
    if (!guarded(GetClassName() + ":AfterCreate", [this] { AfterCreate(); })) Clear();
    return IsOpened();
}

void BaseSubPage::HideWindow() {
    if (!bg_) return;
    bg_->setVisible(false);
    updateVisible();
}

void BaseSubPage::Close(double delay) {
    if (delay <= 0) return Clear();
    if (bg_) bg_->after(delay, [this] { Clear(); });
}

void BaseSubPage::Clear() {
    const Weak<Node> root = bg_;
    SubPageBeforeCloseCall();
    if (root) root->remove();
}

void BaseSubPage::SubPageBeforeCloseCall() {
    if (!bg_) return;
    closeSubPages();
    guarded(GetClassName() + ":BeforeClose", [this] { BeforeClose(); });
    bg_ = nullptr;
}

Node* BaseSubPage::GetChildNode(std::string_view name, Node* root) const {
    if (!root) root = bg_;
    return root && !name.empty() ? root->find(name) : root;
}

bool BaseSubPage::regDefButtonCallback(Widget* widget, Handlers handlers) {
    if (!widget) return false;
    if (handlers.SwallowTouches) widget->setSwallowTouches(*handlers.SwallowTouches);
    widget->onTouch([handlers = std::move(handlers)](Widget& touched, TouchPhase phase) {
        const auto& call = phase == TouchPhase::Began   ? handlers.onTouchBegan
                           : phase == TouchPhase::Moved ? handlers.onTouchMoved
                           : phase == TouchPhase::Ended ? handlers.onTouchEnded
                                                        : handlers.onTouchCanceled;
        if (call) call(touched);
    });
    return true;
}

}  // namespace vuro
