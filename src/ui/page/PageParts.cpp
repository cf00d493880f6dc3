#include "ui/page/PageParts.h"

#include <stdexcept>

#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/Label.h"
#include "engine/widget/ProgressBar.h"
#include "ui/page/BaseSubPage.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

int BasePageId = 1;

void apply(const WidgetUpdate& update, Widget& widget) {
    if (update.txt) widget.setText(*update.txt);
    if (update.title) widget.setText(*update.title);
    if (update.scaleX) widget.setScale(*update.scaleX, widget.scale().y);
    if (update.scaleY) widget.setScale(widget.scale().x, *update.scaleY);
    if (update.pos) widget.setPosition(*update.pos);
    if (auto* label = dynamic_cast<Label*>(&widget)) {
        if (update.fontSize) label->setFontSize(*update.fontSize);
        if (update.color) label->setColor(*update.color);
    } else if (update.color) {
        widget.setTint(*update.color);
    }
    if (auto* image = dynamic_cast<ImageView*>(&widget); image && update.img) image->load(*update.img);
    if (auto* bar = dynamic_cast<ProgressBar*>(&widget)) {
        if (update.dir) bar->setDirection(static_cast<ProgressBar::Direction>(*update.dir));
        if (update.percent) bar->setPercent(*update.percent);
    }
    widget.setVisible(!update.hide);
}

}  // namespace

PageParts::PageParts(std::string className)
    : className_(className), layout_(std::move(className)), pageId_(BasePageId++) {}

void PageParts::setText(std::string_view name, const Value& text) const { SetWidgetText(bg_, name, text); }

bool PageParts::Update(const std::vector<std::pair<std::string, WidgetUpdate>>& entries) const {
    for (const auto& [name, update] : entries) {
        if (Widget* widget = GetChild(name)) apply(update, *widget);
    }
    return bg_ != nullptr;
}

Ref<Node> PageParts::buildTree() const {
    if (layout_.empty()) return make<Node>(Director::windowSize());
    const Ref<Node> root = loadLayout(layout_);
    if (!root) return nullptr;
    for (const LayoutPart& part : parts_) {
        const Ref<Node> node = loadLayout(part.jsn);
        if (!node) continue;
        if (part.position) node->setPosition(*part.position);
        if (part.name) node->setName(*part.name);
        if (part.tag) node->setTag(*part.tag);
        root->add(node, part.zorder);
    }
    return root;
}

void PageParts::closeSubPages() {
    for (const auto& [name, subPage] : subPages_) subPage->SubPageBeforeCloseCall();
}

void PageParts::resetWithSubPages() {
    for (const auto& [name, subPage] : subPages_) subPage->SubPageResetCall();
    guarded(className_ + ":Reset", [this] { Reset(); });
}

void PageParts::throwMissing(std::string_view name) const {
    throw std::runtime_error(valueToString(className_, bg_ ? " has no such widget as " : " is closed; wanted ", name));
}

}  // namespace vuro
