#pragma once

#include <string_view>

namespace vuro {

class ImageView;

// What is wrong is told in a floating message, and nothing is loaded.
void LoadTextureByImageView(ImageView* imageView, std::string_view path);

namespace Func {

void showWaitEnterGame();
void removeWaitEnterGame();
void showHelpDescByKey(std::string_view key);  // a row of HellDescConf, in the rules window

}  // namespace Func

}  // namespace vuro
