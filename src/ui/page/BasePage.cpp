#include "ui/page/BasePage.h"

#include <algorithm>
#include <set>
#include <utility>

#include "base/Log.h"
#include "core/audio/AudioMananger.h"
#include "engine/Director.h"
#include "engine/scene/Backdrop.h"
#include "engine/widget/Panel.h"
#include "ui/kit/Placement.h"
#include "ui/page/ButtonSounds.h"
#include "ui/page/PutsAway.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/page/uisys.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

constexpr float kDepthStep = 200;
constexpr float kMaskBelow = 0.1f;
constexpr Color kMaskColor{6, 14, 35};
constexpr int kMaskOpacity = 180;
constexpr double kMaskCloseDelay = 0.1;
constexpr std::string_view kCloseButton = "btnClose";
constexpr int kCloseButtonOrder = 100;

struct Pages {
    std::vector<BasePage*> open, everShown, everMade;
    std::set<const BasePage*> resetSinceGlobalReset;
    bool needReset = false;
    BasePage::Hooks hooks;
};

Pages& pages() {
    static Pages* const instance = new Pages;
    return *instance;
}

float highestPage() {
    float top = 0;
    for (const BasePage* page : pages().open) top = std::max(top, BasePage::getUIRealTopZ(page->bg()));
    return top;
}

// The window's box in a parent's own coordinates: a panel of another page is shifted, and may be scaled.
Rect windowIn(const Node& parent) {
    const Size window = Director::windowSize();
    const Vec2 low = parent.toLocal({0, 0}), high = parent.toLocal({window.width, window.height});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void resetEach(std::string_view operation, std::vector<BasePage*> list) {
    cclogex(operation, ": ", list.size(), " pages");
    for (BasePage* page : list) {
        cclogex(operation, ": ", page->GetClassName());
        page->CallBasePageReset();
    }
}

bool isNotice(const BasePage& page) { return page.bg() && page.bg()->isInside(sceneLayer(Layer::TipsLayer)); }

// What has come or gone under the finger since its last tap wasn't there when the player aimed. A notice changes
// nothing, though one comes with each tap that raises a skill, nor does a page that dims nothing and comes by itself.
void changesView(const BasePage& page) {
    const std::optional<Tap>& tap = lastMapTap ? lastMapTap : lastTap;
    const bool answersTap = tap && tap->frame == Director::frameCount();
    lastTapCountsOnce |= !isNotice(page) && (answersTap || (page.mask() && page.mask()->isVisible()));
}

BasePage* findPage(std::string_view className) {
    const Registry::Module* module = Registry::instance().findModule(className);
    return module && module->window ? dynamic_cast<BasePage*>(&module->window()) : nullptr;
}

}  // namespace

BasePage::BasePage(std::string className) : PageParts(std::move(className)) { pages().everMade.push_back(this); }

BasePage::Hooks& BasePage::hooks() { return pages().hooks; }

const std::vector<BasePage*>& BasePage::openPages() { return pages().open; }

void BasePage::button(std::string name, std::function<void()> handler) {
    button(std::move(name), [handler = std::move(handler)](Widget&) { handler(); });
}

void BasePage::button(std::string name, std::function<void(Widget&)> handler) {
    if (bg_) return wireButton(name, std::move(handler));
    buttons_.emplace_back(std::move(name), std::move(handler));
}

void BasePage::button(std::string name) {
    button(std::move(name), [this](Widget& widget) { Click(widget); });
}

void BasePage::Click(Widget& widget) { cclogex("BasePage.Click tag = ", widget.tag(), ", name = ", widget.name()); }

bool BasePage::Show(Node* givenParent) {
    if (pages().needReset && pages().resetSinceGlobalReset.insert(this).second) CallBasePageReset();
    if (std::ranges::count(pages().everShown, this) == 0) pages().everShown.push_back(this);
    const Weak<Node> parent = givenParent ? givenParent : partOfPlace_ ? &placeLayer() : &sceneLayer(Layer::WinLayer);
    const auto way = uisys::winUI::uilst();  // of which closing may be the end
    Close();

    cclogf("============ %d : %s:Show()============", pageId(), GetClassName().c_str());
    const Ref<Node> root = parent ? buildTree() : nullptr;
    if (!root) return false;
    if (stackPage_) uisys::winUI::pageOpens(*this, way);
    if (!parent) return false;
    root->setDepth(depthOn(givenParent));
    pages().open.push_back(this);
    bg_ = root;
    built_ = true;
    wireButtons();
    AddPageMask(*parent);
    parent->add(root);
    CenterPos();
    AddMask(false);

    if (!guarded(GetClassName() + ":AfterCreate", [this] { AfterCreate(); })) {
        Close();
        return false;
    }
    changesView(*this);
    hooks().opened();
    return IsShow();
}

float BasePage::depthOn(const Node* givenParent) const {
    const float top = highestPage();
    return kDepthStep + (givenParent ? std::max(getUIRealTopZ(givenParent) - top, 0.f) : top);
}

void BasePage::wireButtons() {
    if (Widget* closeButton = GetChild(kCloseButton)) {
        closeButton->setOrder(kCloseButtonOrder);
        wireButton(kCloseButton, [this](Widget&) { stackPage_ ? uisys::winUI::back() : Close(); });
    }
    for (const auto& [name, handler] : buttons_) wireButton(name, handler);
}

void BasePage::wireButton(std::string_view name, std::function<void(Widget&)> handler) {
    Widget* widget = GetChild(name);
    if (!widget) return cclogex("btn ", name, " not find");
    if (name == kCloseButton || name == "closeBtn") putsAway(*widget);
    widget->onClick([widget, sound = GetSoundPath(GetClassName(), name), handler = std::move(handler)] {
        AudioMananger::getInstance().playEffect(sound);
        handler(*widget);
    });
}

void BasePage::Close(double delay) {
    if (delay > 0) {
        if (bg_) bg_->after(delay, [this] { Close(); });
        return;
    }
    hooks().closed();
    Clear();
}

void BasePage::Clear() {
    if (std::erase(pages().open, this) > 0) {
        changesView(*this);
        cclogf("===============%s:Close()=============", GetClassName().c_str());
        if (stackPage_) uisys::winUI::pageCloses(*this);
    }
    if (mask_) mask_->remove();
    closeSubPages();
    if (!std::exchange(built_, false)) return;
    closeHostedPages();
    const Weak<Node> root = bg_;
    guarded(GetClassName() + ":BeforeClose", [this] { BeforeClose(); });
    if (!built_) bg_ = nullptr;
    if (root) root->remove();
}

void BasePage::closeHostedPages() {
    for (BasePage* page : std::vector(pages().open)) {
        if (bg_ && page->bg_ && page->bg_->isInside(*bg_)) page->Close();
    }
}

bool BasePage::SetWindowPos(int posType, bool fit) {
    if (!bg_ || !bg_->parent()) return false;
    const Size window = Director::windowSize();
    const Rect room = windowIn(*bg_->parent());
    const float scale = (fit ? fitScale(window) : 1) * (room.width / window.width);
    const Size shown = bg_->size() * scale;
    const Vec2 alignment = alignmentOf(posType);
    bg_->setScale(scale);
    placeCorner(*bg_, room.origin() +
                          Vec2((room.width - shown.width) * alignment.x, (room.height - shown.height) * alignment.y));
    return true;
}

void BasePage::AddPageMask(Node& parent) {
    if (mask_) mask_->remove();
    const Rect window = windowIn(parent);
    const auto mask = make<Panel>(window.size());
    mask->setColor(kMaskColor);
    mask->setOpacity(kMaskOpacity);
    mask->setAnchor({0.5, 0.5});
    mask->setPosition(window.center());
    mask->setDepth(bg_->depth() - kMaskBelow);
    mask->setVisible(false);
    mask_ = parent.add(mask, bg_->order(), GetClassName() + "Mask");
    Backdrop::addMask(*mask);
}

void BasePage::AddMask(bool closeOnTouch, std::optional<int> opacity) {
    if (!mask_ && bg_ && bg_->parent()) AddPageMask(*bg_->parent());
    if (!mask_) return;
    mask_->setVisible(true);
    if (opacity) mask_->setOpacity(*opacity);
    mask_->onTouch([this, closeOnTouch](Widget&, TouchPhase phase) {
        if (!closeOnTouch || phase != TouchPhase::Began || !widgetPress) return;
        widgetPress->putsAway = true;
        if (isSecondOfDoubleTap(*widgetPress)) return;
        bg_->after(kMaskCloseDelay, [this] {
            if (mask_ && mask_->isPressed()) takeTap(mask_->touchBeganPoint(), true);  // nobody will hear it end
            Close();
        });
    });
    mask_->setTouchEnabled(true);
}

void BasePage::RemoveMask() {
    if (!mask_) return;
    mask_->setVisible(false);
    mask_->setTouchEnabled(false);
}

void BasePage::setChildWidgetVisible(std::string_view name, bool visible, bool logMissing) const {
    SetChildNodeVisible(bg_, name, visible, !logMissing);
}

bool BasePage::isWidgetVisible(std::string_view name) const { return IsChildNodeVisible(bg_, name); }

float BasePage::getUIRealTopZ(const Node* node) {
    float depth = 0;
    for (const Node* windows = &sceneLayer(Layer::WinLayer); node && node != windows; node = node->parent()) {
        depth += node->depth();
    }
    return depth;
}

float BasePage::getTopZ() { return highestPage() + kDepthStep; }

void BasePage::Back() {
    if (!pages().open.empty()) pages().open.back()->Close();
}

void BasePage::CloseAll() {
    for (size_t count = pages().open.size(); count > 0 && !pages().open.empty(); --count) pages().open.front()->Close();
}

void BasePage::closeOwn() {
    for (BasePage* page : std::vector(pages().open)) {
        if (!page->partOfPlace_ && !isNotice(*page)) page->Close();
    }
}

BasePage* GetPageInst(std::string_view className) {
    BasePage* page = findPage(className);
    if (!page) cclogex("!!!!!!!!!!!!!PageClass (", className, ") Not Find!!!!!!!!!!!");
    return page;
}

bool IsPageShow(std::string_view className) {
    const BasePage* page = findPage(className);
    return page && page->IsShow();
}

bool IsPageShowSafe(std::string_view className) {
    BasePage* page = findPage(className);
    if (page && !page->IsShow()) page->Clear();
    return page && page->IsShow();
}

void ResetAllPages() {
    pages().needReset = true;
    pages().resetSinceGlobalReset = {pages().open.begin(), pages().open.end()};
    resetEach("ResetAllPages", pages().open);
}

void ClearAllPages() { resetEach("ClearAllPages", pages().everShown); }

void ClearAllInstPages() { resetEach("ClearAllInstPages", pages().everMade); }

}  // namespace vuro
