#pragma once

#include <string_view>

namespace vuro {

class ImageView;

// What can't be loaded is told to the player, and the old picture stays.
void LoadTextureByImageView(ImageView* view, std::string_view path);

void showHelpText(int id);              // of FactionDescConf
void showRules(std::string_view text);  // in the window of showHelpDescByKey

namespace Func {

void showWaitEnterGame();
void removeWaitEnterGame();
void showHelpDescByKey(std::string_view key);  // opens the rules of a key of HellDescConf

}  // namespace Func

}  // namespace vuro
