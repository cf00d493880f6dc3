#include "ui/tips/tips.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "engine/Tap.h"
#include "ui/kit/Placement.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/BasePage.h"
#include "ui/page/GuideSignals.h"
#include "ui/scene/GameScene.h"

namespace vuro::tips {

namespace {

constexpr double kUnheardSeconds = 0.4;
constexpr int kOverAll = 1;

struct Waiting {
    std::function<void()> show;
    bool urgent = false;
    std::string about = {};
};

struct Host {
    Ref<BaseTip> tip;  // may have taken itself off the layer
    bool own = false;  // a tap of the player has opened it
    Waiting unbidden;  // has shown it without one
    Weak<Node> veil;   // over what has come unbidden, for a moment
    std::vector<Waiting> cache;
    bool held = false;
    Registry::ByName<std::function<Ref<BaseTip>(const Arguments&)>> units;
};

Host& host() {
    static auto* const instance = new Host;
    return *instance;
}

bool removeCurrent() {
    cclog("run tips close");
    host().unbidden = {};
    const Ref<BaseTip> tip = std::exchange(host().tip, nullptr);
    if (!tip) return false;
    lastTapCountsOnce = true;
    for (Node* node : layer().children()) {
        if (node->tag() != GameScene::kTutorialMaskTag) node->remove();
    }
    tip->closedByHost();
    cclog("tipsClear");
    if (std::exchange(g_GuideTask, false)) guideSignals.stepWanted();
    return true;
}

void showDeferred() {
    std::vector<Waiting>& cache = host().cache;
    while (!host().tip) {
        const auto last = std::ranges::find_if(cache.rbegin(), cache.rend(),
                                               [](const Waiting& one) { return one.urgent || !host().held; });
        if (last == cache.rend()) return;
        const Waiting next = std::move(*last);
        cache.erase(std::next(last).base());
        next.show();
        host().own = false;
        if (!host().tip) continue;
        host().unbidden = next;
        keepTapsFrom(*host().tip);
    }
}

}  // namespace

BaseTip* showUnit(const Ref<BaseTip>& unit, std::optional<Vec2> point) {
    cclogex("showTips:", unit->name());
    removeCurrent();
    bool built = false;
    guarded("the tip " + unit->name(), [&] { built = unit->init(); });
    if (!built) {
        unit->closedByHost();
        return nullptr;
    }
    removeCurrent();  // an error report during the set-up may have shown one
    unit->initPos(point);
    layer().add(unit)->setDepth(BasePage::getTopZ());
    if (!unit->standsAtTouch()) Func::setWinUiPosition(*unit, g_UIPOSTYPE_CENTER, true);
    host().tip = unit;
    host().own = widgetPress || isInTap();
    lastTapCountsOnce = true;
    return unit.get();
}

void define(std::string name, std::function<Ref<BaseTip>(const Arguments&)> makeUnit) {
    host().units[std::move(name)] = std::move(makeUnit);
}

BaseTip* show(std::string_view name, std::optional<Vec2> point, const Arguments& arguments) {
    const auto unit = host().units.find(name);
    if (unit != host().units.end()) return showUnit(unit->second(arguments), point);
    cclogex("showTips:", name, " is no tip unit");
    return nullptr;
}

std::vector<std::string> unitNames() {
    std::vector<std::string> names;
    for (const auto& unit : host().units) names.push_back(unit.first);
    return names;
}

void whenFree(std::function<void()> showTip, bool urgent, std::string about) {
    host().cache.push_back({std::move(showTip), urgent, std::move(about)});
    if (getCurShowTips()) return;
    removeCurrent();
    showDeferred();
}

void holdUnbidden(bool held) {
    host().held = held;
    if (!held) {
        // Unless the next prize takes the place of this one.
        TipsLayer::Instance().after(0, [] {
            if (host().held || getCurShowTips()) return;
            removeCurrent();
            showDeferred();
        });
    } else if (const Waiting shown = host().unbidden; shown.show && !shown.urgent && getCurShowTips()) {
        host().cache.push_back(shown);
        removeCurrent();
    }
}

void withdraw(std::string_view about) {
    if (about.empty()) return;
    std::erase_if(host().cache, [about](const Waiting& one) { return one.about == about; });
    if (host().unbidden.about == about) close();
}

void showCache(std::string name, std::optional<Vec2> point, Value argument) {
    whenFree([=] { show(name, point, {argument}); });
}

BaseTip* getCurShowTips() { return host().tip && host().tip->parent() ? host().tip.get() : nullptr; }

void keepTapsFrom(Node& shown) {
    Node* const veil = shown.add(make(), kOverAll);
    veil->addTouchListener({});
    veil->after(kUnheardSeconds, [veil] { veil->remove(); });
    host().veil = veil;
}

bool hearsTaps() { return !host().veil || !host().veil->isOnScreen(); }

Node& layer() { return TipsLayer::Instance().tipsUILayer(); }

void close(const std::function<void()>& then) {
    const bool closed = removeCurrent();
    if (then) guarded("a tip's callback", then);
    if (closed) showDeferred();
}

void closeOwn() {
    if (host().own) close();
}

void reset() {
    host().held = false;
    host().cache.clear();
    close();
}

}  // namespace vuro::tips
