#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "engine/scene/Node.h"

namespace vuro {

class BasePage;

struct OpenPages {
    bool g_TopShowUI = false;                // a page covers the home screen
    Signal<bool> covered;                    // after every count while the home screen exists, with g_TopShowUI
    std::vector<std::string> g_FightOpenUI;  // closed for a battle, until they are shown again
};
OpenPages& openPages();

int GetOpenBasePageCnt();
void CheckOpenBase();

// Clears the field for a battle, until ShowFightOpenUI: see BasePage::setPartOfPlace. True when a page that a battle
// must close is still open.
bool CheckFightOpenUI();
void ShowFightOpenUI();

// For a window or question that waits for an answer. It stays away when the player has opened another window meanwhile
// or closed one, or a fight has begun.
std::function<void()> unlessAnotherOpens(std::function<void()> open);
std::function<bool()> stillAwaited();  // the same, for what needs the answer itself: make it with the request

void DelayCloseUI(BasePage& page, double delay = 0.01);
// Stretches the page's background catcher over the window; with `hide` true it hides it, with false it leaves it.
void BaseUIBgChick(BasePage* page, std::optional<bool> hide = std::nullopt, std::string_view name = "bgChick");

}  // namespace vuro
