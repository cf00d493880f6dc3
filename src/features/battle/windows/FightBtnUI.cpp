#include "features/battle/windows/FightBtnUI.h"

#include <algorithm>

#include "base/Clock.h"
#include "core/state/GlobalValues.h"
#include "engine/Director.h"
#include "engine/widget/Button.h"
#include "features/home/Home.h"
#include "ui/effects/TargetAnimate.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/Placement.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

constexpr std::string_view kSwitch = "btnSwitchShow", kBaseBar = "fightBaseBar";
constexpr float kHandleStep = 30, kGap = 1, kOpeningFrom = -60;
constexpr double kHandleSeconds = 0.05, kSlideSeconds = 0.2, kSettlingSeconds = 30;

using Sources = std::vector<Node*>;

void take(Sources& sources, Node* source, bool force = false) {
    if (!source || !(force || source->isVisible()) || source->name().empty()) return;
    if (std::ranges::count(Home::mFightHideBtn, source->name()) == 0) sources.push_back(source);
}

Node* homeButton(std::string_view panel, std::string_view name) {
    const Node* parent = Home::getChild(panel);
    return parent ? parent->find(name) : nullptr;
}

// The shortcuts' second row lies below their panel.
void takeRow(Sources& sources, std::string_view panel, bool secondRow = false) {
    const Node* parent = homeButton("PanelMap", panel);
    for (Node* child : parent ? parent->children() : Sources()) {
        if ((child->position().y < 0) == secondRow) take(sources, child);
    }
}

bool hasDot(const Node& button) { return button.child(Func::kRedCircleTag) != nullptr; }

std::optional<bool> checkBtnRedByName(std::string_view name) {
    if (name != "btnQiHun") return std::nullopt;
    return UIManager::callExistUIFunction("QiHunUI", "qiHunRedFlag").isTruthy() ||
           UIManager::callExistUIFunction("QiHunXingWeiUI", "lingYanManRedFlag").isTruthy();
}

bool hasMore() {
    const Node* more = homeButton("PanelIcon", "btnMore");
    return more && more->isVisible();
}

// A copy has no actions, so that sparks and glows would stand still.
Ref<Node> copyOf(const Node& source) {
    const Ref<Node> copy = source.clone();
    particleEffect::stopParticleEffect(copy.get());
    copy->removeChild(kTargetAnimateTag);
    copy->setVisible(true);
    copy->setAnchor({});
    if (auto* widget = dynamic_cast<Widget*>(copy.get())) widget->setEnabled(true), widget->setTouchEnabled(true);
    return copy;
}

// Some count down.
void copyTexts(const Node& source, const Node& copy) {
    for (const Node* from : source.children()) {
        Node* to = copy.child(from->name());
        if (!to) continue;
        const auto* label = dynamic_cast<const Widget*>(from);
        if (auto* shown = dynamic_cast<Widget*>(to); label && shown) shown->setText(label->text());
        copyTexts(*from, *to);
    }
}

}  // namespace

FightBtnUI::FightBtnUI() : Page("FightBtnUI") {
    setOverlay();
    setPartOfPlace();
    button("btnShow", [this] { btnShow(); });
    button("btnHide", [this] { btnHide(); });
    button(std::string(kSwitch), [this] { switchIcon(); });
    button("btnTeam", Home::btnTeamClick);
    button("btnTask", Home::btnTaskClick);
}

void FightBtnUI::AfterCreate() {
    RemoveMask();
    bg()->setOrder(-1);
    Widget& layer = get("layer");
    layer.setX(-layer.width());
    layer.runAction(act::forever(act::sequence({act::delay(1), act::call([this] { refresh(); })})));
    // Any touch closes the bar: one on its buttons when it ends, as they slide away with it.
    get("PanelBG").addTouchListener({.began =
                                         [this, &layer](Touch& touch) {
                                             const bool onBar = layer.contains(touch.location);
                                             if (!onBar) btnHide();
                                             const Widget& flip = get(kSwitch);
                                             return onBar && !(flip.isVisible() && flip.contains(touch.location));
                                         },
                                     .ended = [this](Touch&) { btnHide(); },
                                     .swallow = false,
                                     .priority = -1});
    resetPosition();
    updateUIBtn(true);
}

void FightBtnUI::Reset() {
    reddata.clear();
    redflag = false;
}

void FightBtnUI::showSample() {
    Home::show();  // whose buttons it copies
    Show();
    btnShow();
}

void FightBtnUI::resetPosition() {
    if (!IsShow()) return;
    Func::setWindowPosBySafeArea(bg(), g_UIPOSTYPE_TOPLEFT, true);
    const Size window = Director::windowSize();
    get("PanelBG").setPosition(bg()->toLocal({-1, -1}));
    get("PanelBG").setSize(Size(window.width + 2, window.height + 2) * (1 / bg()->scale().x));
}

FightBtnUI::Bar FightBtnUI::baseBar() const {
    Bar bar{get(kBaseBar), {}, true};
    for (const std::string_view name : bIconShow || !hasMore() ? Home::HomeBtnList() : Home::MoreBtnList()) {
        if (Home::CheckOpenInfo(name)) take(bar.sources, homeButton("PanelIcon", name), true);
    }
    return bar;
}

std::vector<FightBtnUI::Bar> FightBtnUI::bars() const {
    if (!IsShow() || !Home::screen()) return {};
    Bar top{get("fightPanelTopBtn")}, first{get("fightPanelBtn")}, second{get("fightPanelOpen")};
    Bar extension{get("fightExtBar"), {}, true};
    takeRow(top.sources, "PanelTopBtn");
    for (const std::string_view name : Home::mFightPanelBtnList) take(first.sources, homeButton("PanelMap", name));
    std::erase_if(top.sources, [&](Node* source) { return std::ranges::count(first.sources, source) > 0; });
    takeRow(first.sources, "PanelBtn");
    takeRow(second.sources, "PanelBtn", true);
    take(second.sources, homeButton("PanelMap", "PanelOpen"));
    take(extension.sources, homeButton("PanelIcon", "btnBackpack"), true);
    take(extension.sources, homeButton("PanelIcon", "btnTempBack"));
    return {top, first, second, baseBar(), extension};
}

void FightBtnUI::rebuildBar(const Bar& bar) {
    float x = bar.fromTheRight ? bar.panel.width() : 0;
    for (Node* child : bar.panel.children()) {
        if (child->name() != kSwitch) child->remove();
    }
    if (auto* flip = bar.panel.child<Button>(kSwitch)) {
        flip->setImage(bIconShow ? "res/godui/home/btnShow.png" : "res/godui/home/btnHide.png");
        flip->setVisible(hasMore());
        if (flip->isVisible()) x -= flip->width() + kGap;
    }
    for (const Node* source : bar.sources) {
        redflag |= hasDot(*source);
        Node& copy = *bar.panel.add(copyOf(*source));
        const float width = copy.boundingBox().width;
        copy.setPosition(bar.fromTheRight ? x - width : x, 0);
        x += bar.fromTheRight ? -width - kGap : width + kGap;
    }
}

// Brings the copy's dot and texts up to date; false when there is no copy.
bool FightBtnUI::checkBtnInPanel(const Node& source, const Node& panel) {
    const auto ownRule = checkBtnRedByName(source.name());
    redflag |= !ownRule && hasDot(source);
    Node* copy = panel.child(source.name());
    if (!copy) return false;
    Func::SetRedCircle(copy, ownRule.value_or(hasDot(source)));
    copyTexts(source, *copy);
    return true;
}

bool FightBtnUI::checkBar(const Bar& bar) {
    bool complete = true;
    for (const Node* source : bar.sources) complete &= checkBtnInPanel(*source, bar.panel);
    return complete;
}

void FightBtnUI::updateUIBtn(bool rebuild) {
    redflag = false;
    for (const Bar& bar : bars()) {
        if (!rebuild && checkBar(bar)) continue;
        const bool isBase = bar.panel.name() == kBaseBar;
        if (isBase) bIconShow = Home::bIconShow();
        rebuildBar(isBase ? baseBar() : bar);
    }
    updateRedData();
}

void FightBtnUI::updateAllUIBtnRed() {
    redflag = false;
    for (const Bar& bar : bars()) checkBar(bar);
    updateRedData();
}

// Soon after the login the home screen still gains buttons.
void FightBtnUI::refresh() {
    if (!get("layer").isVisible() || get("layer").position().x <= kOpeningFrom) return;
    const double entered = g_globalValues.enterGameTime;
    entered == 0 || Clock::monotonic() - entered <= kSettlingSeconds ? updateUIBtn(false) : updateAllUIBtnRed();
}

void FightBtnUI::switchIcon() {
    bIconShow = !bIconShow;
    rebuildBar(baseBar());
}

void FightBtnUI::SetRedData(const Key& key, std::optional<bool> red) {
    reddata[key] = red.value_or(false);
    updateRedData();
    if (!red) reddata.erase(key);
}

void FightBtnUI::updateRedData() {
    if (!IsShow()) return;
    for (const auto& [key, red] : reddata)
        Func::SetRedCircle(std::visit([this](const auto& id) { return get("layer").find(id); }, key), red);
    Func::SetRedCircle(&get("btnShow"), CheckOutRed());
}

bool FightBtnUI::CheckOutRed() const {
    return std::ranges::any_of(reddata, [](const auto& entry) { return entry.second; }) || (IsShow() && redflag);
}

void FightBtnUI::btnShow() {
    Widget &handle = get("btnShow"), &layer = get("layer");
    handle.setTouchEnabled(false);
    handle.runAction(act::sequence({act::moveBy(kHandleSeconds, {-kHandleStep, 0}), act::hide()}));
    updateUIBtn(false);
    layer.setVisible(true);
    const auto opened = [this] {
        for (const char* part : {"btnHide", "PanelBG"}) get(part).setVisible(true);
    };
    layer.runAction(act::sequence(
        {act::delay(kHandleSeconds), act::moveTo(kSlideSeconds, {0, layer.position().y}), act::call(opened)}));
}

void FightBtnUI::btnHide() {
    if (!get("btnHide").isVisible()) return;
    for (const char* part : {"btnHide", "PanelBG"}) get(part).setVisible(false);
    Widget &handle = get("btnShow"), &layer = get("layer");
    layer.runAction(act::sequence({act::moveTo(kSlideSeconds, {-layer.width(), layer.position().y}), act::hide()}));
    handle.runAction(
        act::sequence({act::delay(kSlideSeconds), act::show(), act::moveBy(kHandleSeconds, {kHandleStep, 0}),
                       act::call([&handle] { handle.setTouchEnabled(true); })}));
}

}  // namespace vuro
