#include "ui/page/OpenPages.h"

#include <algorithm>
#include <set>
#include <utility>

#include "base/Log.h"
#include "config/combat/fight/FightUIConf.h"
#include "core/state/FightState.h"
#include "engine/Director.h"
#include "engine/Tap.h"
#include "engine/scene/Away.h"
#include "ui/page/BasePage.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"
#include "ui/scene/GameScene.h"

namespace vuro {

namespace {

bool isOnWindowLayer(const BasePage* page) {
    return page->bg() && page->bg()->parent() == &sceneLayer(Layer::WinLayer);
}

bool isOverlayOnWindowLayer(const BasePage* page) { return isOnWindowLayer(page) && page->isOverlay(); }

}  // namespace

OpenPages& openPages() {
    static OpenPages state;
    return state;
}

int GetOpenBasePageCnt() { return WinLayer::ChildTotal(); }

void CheckOpenBase() {
    for (BasePage* page : std::vector(BasePage::openPages())) {
        if (!page->IsShow()) page->Clear();
    }
    const auto overlayNodes = 2 * std::ranges::count_if(BasePage::openPages(), isOverlayOnWindowLayer);
    const int nodes = GetOpenBasePageCnt();
    cclogex("nowCnt=======", nodes, " openCnt:", overlayNodes);
    if (!uisys::home::getUiWithKey("HomeUI")) return;
    openPages().g_TopShowUI = overlayNodes < nodes;
    openPages().covered(openPages().g_TopShowUI);
}

bool CheckFightOpenUI() {
    for (const BasePage* page : BasePage::openPages()) {
        if (page->isReopenedAfterFight() && page->IsShow()) openPages().g_FightOpenUI.push_back(page->GetClassName());
    }
    BasePage::closeOwn();
    setAway(placeLayer(), true);
    return std::ranges::any_of(FightUIConf::getData(), [](const FightUIRow& row) {
        return row.isclose.entry(1) == 1 && UIManager::isShow(row.name);
    });
}

void ShowFightOpenUI() {
    setAway(placeLayer(), false);
    for (const std::string& name : std::vector(openPages().g_FightOpenUI)) UIManager::showUI(name);
    openPages().g_FightOpenUI.clear();
}

std::function<bool()> stillAwaited() {
    const auto windows = [] {
        std::set<const BasePage*> open;
        for (const BasePage* page : BasePage::openPages()) {
            if (isOnWindowLayer(page) && !page->isOverlay()) open.insert(page);
        }
        return open;
    };
    const auto touch = [] { return lastTap ? lastTap->touch : 0; };
    return [=, before = windows(), asked = touch(), fight = fightState().mCombatIndex] {
        const auto now = windows();
        const bool hasOpened = !std::ranges::includes(before, now);
        // What the asking tap itself has closed only made room.
        const bool hasClosed = touch() != asked && !std::ranges::includes(now, before);
        if (hasOpened || hasClosed || fightState().mCombatIndex != fight) return false;
        goOnWithTap();
        return true;
    };
}

std::function<void()> unlessAnotherOpens(std::function<void()> open) {
    return [open = std::move(open), isAwaited = stillAwaited()] {
        if (isAwaited()) open();
    };
}

void DelayCloseUI(BasePage& page, double delay) {
    page.RemoveMask();
    page.Close(delay);
}

void BaseUIBgChick(BasePage* page, std::optional<bool> hide, std::string_view name) {
    Widget* catcher = page ? page->GetChild(name) : nullptr;
    if (catcher && !hide) catcher->setSize(Director::windowSize());
    if (catcher && hide == true) catcher->setVisible(false);
}

}  // namespace vuro
