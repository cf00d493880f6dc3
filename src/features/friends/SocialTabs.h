#pragma once

#include <string_view>

namespace vuro {

class BasePage;

// The social window is one frame to the player. Each of its tabs is a stack page with the same row of tabs.
namespace SocialTabs {

void attach(BasePage& page);  // in AfterCreate: the tabs switch, and show their red dots
bool isShown();
void setTabView(std::string_view tab);  // by its button's name; only while the window is on top

}  // namespace SocialTabs

}  // namespace vuro
