#include "features/rewards/HubPage.h"

#include "base/Guard.h"
#include "ui/page/OnTap.h"

namespace vuro {

namespace {

std::map<int, std::unique_ptr<HubPage>>& pages() {
    static auto& byType = *new std::map<int, std::unique_ptr<HubPage>>;  // like windows, they outlive the scene
    return byType;
}

}  // namespace

void HubPage::adopt(int type, std::unique_ptr<HubPage> page) { pages()[type] = std::move(page); }

HubPage* HubPage::ofType(int type) {
    const auto found = pages().find(type);
    return found == pages().end() ? nullptr : found->second.get();
}

bool HubPage::open(Node& area, HubKey key) {
    close();
    key_ = key;
    const Ref<Node> root = hasData() ? buildTree() : nullptr;
    if (!root) return false;
    bg_ = area.add(root);
    root->setPosition({});
    const bool filled = guarded(GetClassName(), [this] {
        AfterCreate();
        refresh();
        afterOpening();
    });
    if (!filled) close();
    return bg_ != nullptr;
}

bool HubPage::redraw() {
    if (!bg_ || !hasData()) return false;
    refresh();
    return true;
}

void HubPage::close() {
    const Weak<Node> root = bg_;
    if (!root) return;
    closeSubPages();
    guarded(GetClassName(), [this] { BeforeClose(); });
    bg_ = nullptr;
    root->remove();
}

void HubPage::button(std::string_view name, std::function<void()> handler) const {
    onTap(get(name), std::move(handler));
}

}  // namespace vuro
